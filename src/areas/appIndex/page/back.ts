import { eventBus } from '@/shell/eventBus'
import { stepBack } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import { modeAddNote, modeSewerage } from './modeNumbers'
import { declarations, modeRowOf } from './panelTable'

export interface BackActions {
  /** What the back arrow does. */
  stepBack: () => void
  /** Takes back what lies open on the page. Nothing is left to take back when there is none. */
  innerStep: () => (() => void) | undefined
}

export function backActions(page: MapPage): BackActions {
  const { panels } = page

  function innerStep() {
    const { onlineMonitor, markDetail } = panels
    if (page.showMonitor && onlineMonitor?.collectionListVisible) {
      return () => {
        onlineMonitor.collectionListVisible = false
        page.mapTitle = '监测检测'
      }
    }
    if (markDetail?.markDetailVisible) {
      return () => {
        // A new note goes back to the question where it belongs.
        if (page.mode === modeAddNote) page.showMark = true
        markDetail.markDetailVisible = false
      }
    }
    // Whichever tool was taken up during a supervision trace, an unsaved form may wait behind that trace.
    const endTrace = page.isRegulatoryTrace && page.mode !== modeSewerage ? panels.regulatoryLedger?.goBack : undefined
    const resume = declarations.map(({ waitingWork }) => waitingWork?.(page)).find(Boolean)
    return modeRowOf(page).innerStep?.(page) ?? endTrace ?? resume
  }

  function leave() {
    if (modeRowOf(page).leave?.(page)) return
    const { type } = page.handedOver ?? {}
    stepBack()
    if (type !== 'yxtrz') return
    eventBus.emit('close-pipe-log')
    page.resetPositionLayer()
  }

  return {
    innerStep,
    stepBack() {
      if (panels.mapLegend) panels.mapLegend.mapLegendVisible = false
      const inner = innerStep()
      if (inner) inner()
      else leave()
    },
  }
}
