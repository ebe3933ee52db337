import { eventBus } from '@/shell/eventBus'
import { goBack, openScreen } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'

export interface BackActions {
  /** What the back arrow does. */
  stepBack: () => void
  /** Takes back what lies open on the page. Nothing is left to take back when there is none. */
  innerStep: () => (() => void) | undefined
}

export function backActions(page: MapPage): BackActions {
  const { panels } = page

  function innerStep() {
    const { onlineMonitor, markDetail, concernManage, clearDredge, regulatoryLedger } = panels
    if (page.showMonitor && onlineMonitor?.collectionListVisible) {
      return () => {
        onlineMonitor.collectionListVisible = false
        page.mapTitle = '监测检测'
      }
    }
    if (markDetail?.markDetailVisible) {
      return () => {
        // A new note goes back to the question where it belongs.
        if (page.mode === modes.modeAddNote) page.showMark = true
        markDetail.markDetailVisible = false
      }
    }
    if (page.mode === modes.modeConcernManage && page.concernManage.pageType !== 'list') return concernManage?.goBack
    if (page.mode === modes.modeClearDredge) return clearDredge?.goBack
    if (page.mode === modes.modeRegulatoryLedger && page.currentModuleId === 'unitJudge')
      return regulatoryLedger?.goBack
    return undefined
  }

  function leave() {
    if (page.mode === modes.modeUnitList && page.currentModuleId === 'unitJudge') return void openScreen('appHome')
    const open: Partial<Record<number, () => void>> = {
      [modes.modeSiteSupervision]: page.showSiteSupervision,
      [modes.modeDesignConsultation]: page.showDesignConsultation,
      [modes.modeOutletProblemManage]: page.showOutletProblemManage,
    }
    open[page.mode]?.()
    const { type } = page.handedOver ?? {}
    goBack()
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
