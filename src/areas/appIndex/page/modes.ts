import type { TapEvent } from '@/map/contract'
import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'
import { moduleOf } from './modules'

/** What makes one mode of the map page different from the others. */
interface ModeRow {
  /** The tool's own answer to a tap. */
  tap?: (page: MapPage, tap: TapEvent) => void
  /** The panel that takes the taps: whatever else answers them hears nothing. */
  taker?: (page: MapPage, tap: TapEvent) => void
  /** Whether the taker has a say at present. */
  takes?: (page: MapPage) => boolean
  /** Ends the tool. With `keepDetail` the list of facilities stays open. Answers false when the user goes on with it. */
  end?: (page: MapPage, keepDetail: boolean) => void | Promise<boolean>
}

const toIdle = (page: MapPage) => void (page.mode = modes.modeIdle)

const connecting = (page: MapPage, { mapPoint }: TapEvent) => void page.queryByCircle(mapPoint, 3)

/** Querying, adding a point and adding a note share the list of facilities. */
function endQuery(page: MapPage, keepDetail: boolean) {
  page.isQuery = false
  if (keepDetail) toIdle(page)
  else page.panels.facilityDetail?.closeFacilityDetail(true)
}

/** The pipes that were picked and not received yet are at stake. */
async function endReception(page: MapPage) {
  if ((await page.panels.facilityReceive?.close()) === false) return false
  toIdle(page)
  return true
}

/** Two panels share this number, each in a module of its own. */
const inUnits = (page: MapPage) => page.currentModuleId === 'unitJudge'

/** A mode without a row, or without an entry in it, answers taps like no tool, and stays when tools end. */
const modeTable: Partial<Record<number, ModeRow>> = {
  [modes.modeQuery]: {
    tap: (page, { mapPoint }) => void (page.isQuery && page.queryFacility(mapPoint)),
    end: endQuery,
  },
  [modes.modeReportArea]: {
    async end(page) {
      const ended = await page.endReportArea()
      if (ended) toIdle(page)
      return ended
    },
  },
  [modes.modeReceivePoint]: { end: endReception },
  [modes.modeReceiveArea]: { end: endReception },
  [modes.modeAddPoint]: {
    tap(page, tap) {
      if (page.isConnectLine) return connecting(page, tap)
      page.addMapPoint(tap.mapPoint)
      // Under the crosshair, whose address is kept with the point.
      void page.baseView.goTo(tap.mapPoint)
    },
    end(page, keepDetail) {
      endQuery(page, keepDetail)
      toIdle(page)
      page.facilityCtrlVisible = false
    },
  },
  [modes.modeAddNote]: {
    end(page, keepDetail) {
      endQuery(page, keepDetail)
      toIdle(page)
      page.markCtrlVisible = page.showMark = false
    },
  },
  [modes.modeTrash]: {
    async end(page) {
      await page.panels.facilityTrash?.cancle()
      page.mode = modes.modeFacilityTools
      return true
    },
  },
  [modes.modeEditNote]: {
    taker: (page, { mapPoint }) => void page.showMarkDetail(mapPoint.x, mapPoint.y),
    end: toIdle,
  },
  [modes.modeConnect]: {
    tap(page, tap) {
      if (page.isQuery) void page.queryFacility(tap.mapPoint)
      else if (page.isConnectLine) connecting(page, tap)
    },
  },
  [modes.modeTrace]: {
    end(page) {
      page.panels.pipeTrace?.reset()
      toIdle(page)
    },
  },
  [modes.modeOperateLog]: {
    end(page) {
      page.panels.facilityLog?.reset()
      toIdle(page)
    },
  },
  [modes.modeSliceHookUp]: { tap: (page, { mapPoint }) => void page.getPolygonByPoint(mapPoint) },
  [modes.modeProblemReport]: { end: toIdle },
  [modes.modeOnlineMonitor]: {
    end(page) {
      toIdle(page)
      page.showMonitor = false
    },
  },
  [modes.modeConcernManage]: {
    taker: (page, tap) => page.panels.concernManage?.pointClick(tap),
    end: toIdle,
  },
  [modes.modeClearDredge]: {
    taker: (page, tap) => page.panels.clearDredge?.pointClick(tap),
    end: toIdle,
  },
  [modes.modeRegulatoryLedger]: {
    // While a trace is looked at, the ledger waits behind it and the map is the trace's.
    takes: (page) => inUnits(page) && !page.isRegulatoryTrace,
    taker: (page, tap) => page.panels.regulatoryLedger?.pointClick(tap),
    end: (page) => void (page.isRegulatoryTrace || toIdle(page)),
  },
  [modes.modeUnitList]: {
    end(page) {
      toIdle(page)
      if (inUnits(page)) page.panels.unitList?.cancle()
    },
  },
  [modes.modeSewerage]: {
    takes: (page) => page.isPsClick,
    taker: (page, tap) => page.panels.routerView?.pointClick(tap),
    end: toIdle,
  },
  [modes.modeProblemPointCheck]: { end: toIdle },
  [modes.modeSiteSupervision]: { end: toIdle },
  // Its screens listen to the map themselves.
  [modes.modeWellLidMaintain]: { taker: () => {}, end: toIdle },
  [modes.modeDesignConsultation]: { end: toIdle },
  [modes.modeHandOverLedger]: {
    end(page) {
      toIdle(page)
      page.panels.handOverLedger?.close()
    },
  },
  [modes.modeDailyInspectionLedger]: {
    end(page) {
      toIdle(page)
      page.panels.dailyInspectionLedger?.close()
    },
  },
  [modes.modeOutletProblemManage]: { end: toIdle },
}

/** What every tool and panel does to the page's modes. */
export interface ModeActions {
  /**
   * Ends the active tool. Then, and only when the user does not want to go on with it, `continuation` runs, once.
   * Fulfilled with whether the tool has ended.
   */
  reset: (continuation?: () => void, keepDetail?: boolean) => Promise<boolean>
}

export function modeActions(page: MapPage): ModeActions {
  /** While the user is asked whether to go on, whoever else wants to end the tool waits for the answer. */
  let asking: Promise<boolean> | undefined

  async function settle(answer: Promise<boolean>, finish: () => void) {
    asking = answer
    try {
      if (!(await answer)) return false
    } finally {
      asking = undefined
    }
    finish()
    return true
  }

  function reset(continuation?: () => void, keepDetail = false): Promise<boolean> {
    if (asking) return asking.then((ended) => ended && reset(continuation, keepDetail))

    const { reviewLog, problemEdit } = page.panels
    reviewLog?.closePanel()
    if (problemEdit?.pageVisible) problemEdit.close()

    const finish = () => {
      page.giveUpQuery()
      page.isConnectLine = false
      // Many a tool writes its own.
      page.mapTitle = moduleOf(page.currentModuleId).title
      page.drawLayer.removeAll()
      // Before the next tool begins, which may mark something there at once.
      page.resetPositionLayer()
      continuation?.()
    }
    const answer = modeTable[page.mode]?.end?.(page, keepDetail)
    if (answer) return settle(answer, finish)
    finish()
    return Promise.resolve(true)
  }
  return { reset }
}

/** Answers a tap: the tool first, then the panel that takes it, or else what can be tapped without any tool. */
export function takeTap(page: MapPage, tap: TapEvent, general: () => void) {
  const { tap: answer, taker, takes = () => true } = modeTable[page.mode] ?? {}
  answer?.(page, tap)
  if (taker && takes(page)) taker(page, tap)
  else general()
}
