import { moduleRegistry } from '@/session/moduleRegistry'
import { goBack, replaceScreen, shownOpening, type Visit } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import { toolsOf } from './modules'

/** A change of the network, or a problem with it, that another screen wants to be shown. */
export interface HandedRecord {
  /** "yxtrz" for a change, "gwwt" for a problem. */
  type?: string
  wkt?: string | null
  [field: string]: unknown
}

export interface VisitActions {
  /** What the page was opened with. */
  visit: Visit<'appIndex'>
  /** The user is on the page, or on a screen inside it. */
  isHere: boolean
  /** Counts how often he has come back to the page as he left it. See `useReturn`. */
  returns: number
  /** What it shows of another screen's, or is about to. */
  handedOver?: HandedRecord
  /** Shows a record as soon as the page is there to show it. */
  showRecord: (record: HandedRecord) => void
  /** Draws an area and goes there, as soon as the page is there to do so. */
  locateArea: (wkt: string) => void

  /**
   * The user has come; `isPage` is false when a screen inside the page was opened. Answers whether he has only looked
   * at something else, and goes on where he was.
   */
  arrive: (visit: Visit<'appIndex'>, isPage: boolean) => boolean
  /** The module stands. What was handed over comes now, since showing a module clears the map. */
  settle: () => void
  /** Whoever comes back finds his tool as it was. What only shows data is read anew. */
  resume: () => void
  leave: () => void

  /** A screen inside the page has been opened since the page itself was shown. */
  hasMovedOn: () => boolean
  /** Makes room for a tool that was taken up on a screen inside the page. */
  leaveInnerScreen: () => void
  /** Leaves the screens inside the page. */
  backToPage: () => void
}

/** Counts the steps that the user could go back. */
const presentPosition = () => Number(history.state?.position ?? 0)

export function visitActions(page: MapPage): VisitActions {
  let isSettled = false
  let isDrawn = false
  /** Of the page itself: the screens inside it have others. */
  let opening: string | undefined
  /** Of the page in the history. */
  let position: number | undefined
  const stepsFromPage = () => (position === undefined ? 0 : presentPosition() - position)

  function draw(record: HandedRecord) {
    isDrawn = true
    const { type } = record
    const wkt = record.wkt ?? ''
    if (type === 'yxtrz') {
      if (wkt.startsWith('POINT')) page.drawPoint(wkt)
      else page.addMapLine(wkt, true)
    } else {
      const area = page.addMapSurface(wkt)
      if (area) void page.baseView.goTo(area.geometry.extent.expand(2))
    }
    if (type) void page.withPanel('problemDetail', (panel) => panel.open(record))
  }

  function show(record: HandedRecord) {
    page.handedOver = record
    isDrawn = false
    if (isSettled) draw(record)
  }
  const showRecord = (record: HandedRecord) => {
    if (record.type === 'yxtrz' || record.type === 'gwwt') show(record)
  }

  /** The page takes the place of a screen inside it: that is no opening anew. */
  async function replaceInnerScreen() {
    if (await replaceScreen('appIndex')) opening = shownOpening()
  }

  function settle() {
    isSettled = true
    if (page.handedOver && !isDrawn) draw(page.handedOver)
  }

  return {
    visit: { query: {}, params: {} },
    isHere: false,
    returns: 0,
    showRecord,
    locateArea: (wkt) => show({ wkt }),

    arrive(visit, isPage) {
      page.isHere = true
      isSettled = false
      if (isPage) position = presentPosition()
      const { data, order } = visit.params
      const isReturn = !isPage || (visit.opening === opening && !data && !order)
      if (!isReturn) {
        opening = visit.opening
        page.visit = visit
        page.handedOver = undefined
        if (data) showRecord(data)
        else if (order?.wkt) show({ wkt: order.wkt })
      }
      // Until there is a map, the page looks like the module that will stand on it.
      if (!page.isReady) Object.assign(page, toolsOf(moduleRegistry.getCurrentModule()?.id ?? ''))
      return isReturn
    },
    settle,
    resume() {
      settle()
      page.returns++
      if (page.isExecutionMode) void page.loadOrders()
    },
    leave() {
      page.giveUpQuery()
      page.stopWaiting()
      page.isHere = isSettled = false
    },

    hasMovedOn: () => stepsFromPage() > 0,
    leaveInnerScreen() {
      // From further in, stepping back leads to what the user has left half done.
      if (stepsFromPage() === 1) goBack()
      else void replaceInnerScreen()
    },
    backToPage() {
      const steps = stepsFromPage()
      if (steps > 0) goBack(steps)
      else void replaceInnerScreen()
    },
  }
}
