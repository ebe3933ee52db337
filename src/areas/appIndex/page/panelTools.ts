/*
 * Builds the functions that begin and end the tools of the map page. Most go through `toggle`,
 * which compares `page.mode` with the tool's own mode: when they are equal it only resets the
 * page, otherwise it gives the reset a callback that sets the mode and opens the panel. Panels are
 * called with `?.`, so one that is not loaded is passed over without an error. Inside that
 * callback, several openers pass the map on through `handMapTo`.
 */
import { nextTick } from 'vue'
import type { GetsMap } from '@/map/panel'
import { eventBus } from '@/shell/eventBus'
import { openScreen, replaceScreen } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'
import type { PanelRef, UnitJump } from './panels'

/** Opens the panels of the map modules. In its own mode, most of them closes its panel again. */
export interface PanelTools {
  showOnlineMonitor: () => void
  showProblemReport: () => void
  showConcernManage: () => void
  showClearDredge: () => void
  showRegulatoryLedger: (options?: { jumpData?: UnitJump }) => void
  /** For the ledger itself, when it was closed. */
  closeReg: () => void
  showUnitList: () => void
  showCleanPipe: () => void
  showEarthRisk: () => void
  showSewerage: () => void
  showProblemList: (problem?: { id?: string | number }) => void
  showSiteSupervision: () => void
  showWellLidMaintain: () => void
  showDesignConsultation: () => void
  showHandOverLedger: () => void
  showDailyInspectionLedger: () => void
  showOutletProblemManage: () => void
  showReviewLog: () => void
  showMapLegend: () => void
  /** Gives the map to a panel that takes it when it opens. */
  handMapTo: (panel: PanelRef) => void
}

export function panelTools(page: MapPage): PanelTools {
  const { panels } = page

  /** Begins a panel's mode, or ends it when it is the present one. */
  function toggle(mode: modes.Mode, open: () => void, closed?: () => void) {
    // `closed` goes to the reset only here, when the tool is ended by its own button. A tool that
    // gives way to another one gets no such call from `toggle`.
    if (page.mode === mode) return void page.reset(closed)
    void page.reset(() => {
      // The mode is set before `open` runs, so whatever `open` calls already finds the new mode on
      // the page.
      page.mode = mode
      open()
    })
  }

  function handMapTo(panel: PanelRef) {
    // Read at each call and not when the tools are built, because the page gets these fields only
    // once its map has been set up.
    const { apiInstance, baseMap, baseView, mapEntity } = page
    // This panel takes three arguments, without `baseMap`; the general call below would shift the
    // view into the wrong place.
    if (panel === 'facilityDetail') return panels[panel]?.setUpArcgis(apiInstance, baseView, mapEntity)
    // The empty object stands in for a panel that is not loaded, since `in` throws on undefined.
    // Such a panel, or one without `setUpArcgis`, gets nothing.
    const taker: object = panels[panel] ?? {}
    if ('setUpArcgis' in taker) (taker as GetsMap).setUpArcgis(apiInstance, baseMap, baseView, mapEntity)
  }

  return {
    handMapTo,
    // Goes past `toggle`: a second call resets the page and opens the list again instead of ending
    // the mode.
    showOnlineMonitor: () =>
      void page.reset(() => {
        page.mode = modes.modeOnlineMonitor
        page.showMonitor = true
        page.mapTitle = '监测检测'
        panels.onlineMonitor?.showList()
      }),
    showProblemReport: () =>
      toggle(modes.modeProblemReport, async () => {
        // Lets Vue render what the new mode changes before the view is read.
        await nextTick()
        const { x, y } = page.baseView.center
        // The centre is put back where it was, so only the zoom changes, to 14.
        page.setMapCenter(x, y, 14)
        page.drawQuestionArea()
      }),
    showConcernManage: () =>
      toggle(modes.modeConcernManage, () => {
        page.concernManage.pageType = 'list'
        handMapTo('concernManage')
      }),
    showClearDredge: () =>
      toggle(modes.modeClearDredge, () => {
        page.clearDredge.pageType = 'allOrder'
        handMapTo('clearDredge')
      }),
    showRegulatoryLedger({ jumpData } = {}) {
      // Back from the trace that the ledger has opened: it is still there.
      if (page.isRegulatoryTrace) return void page.reset(() => (page.mode = modes.modeRegulatoryLedger))
      // Stands before `toggle`, so the detail is closed both when the ledger opens and when it
      // ends.
      panels.facilityDetail?.closeFacilityDetail(true)
      toggle(modes.modeRegulatoryLedger, () => {
        page.regulatoryLedger.pageType = 'allOrder'
        handMapTo('regulatoryLedger')
        // Called at every opening, also with undefined when there is no jump.
        panels.regulatoryLedger?.setUnitCuuid(jumpData)
      })
    },
    closeReg() {
      // A call that comes after another tool has taken over does nothing, so it cannot end that
      // tool.
      if (page.mode === modes.modeRegulatoryLedger) void page.reset()
    },
    showUnitList() {
      // No reset comes first, and a repeated call opens the list again.
      page.mode = modes.modeUnitList
      panels.unitList?.openList()
    },
    showCleanPipe: () =>
      toggle(
        modes.modeCleanPipe,
        () => handMapTo('cleanPipe'),
        () => panels.cleanPipe?.reset(),
      ),
    showEarthRisk: () =>
      toggle(
        modes.modeEarthRisk,
        () => handMapTo('earthRisk'),
        () => panels.earthRisk?.reset(),
      ),
    showSewerage() {
      // Runs 200 ms later in either case, whether the call begins the mode or ends it.
      setTimeout(page.handlePshAggregation, 200)
      // With a screen already open above the page, the list takes its place, so "back" does not
      // lead through both. This is decided now, before the reset is called.
      const open = page.hasMovedOn() ? replaceScreen : openScreen
      toggle(modes.modeSewerage, async () => {
        await open('sewerageList')
        // The new screen has to be rendered before `routerView` can be asked for its `resetFunc`.
        await nextTick()
        panels.routerView?.resetFunc?.()
      })
    },
    showProblemList(problem) {
      const { problemPointCheck } = panels
      // Pressed again in its own mode, the tool is cleared here first; `toggle` below then sees
      // the same mode and ends it.
      if (page.mode === modes.modeProblemPointCheck) {
        problemPointCheck?.filirerProblemMap('0,1,2')
        problemPointCheck?.close()
        eventBus.emit('drawn-promblem-lineAndPoint', { draw: false })
      }
      toggle(modes.modeProblemPointCheck, async () => {
        await nextTick()
        // An id of 0 or an empty one counts as none and leads to `init`.
        if (problem?.id) problemPointCheck?.setDetailData(problem.id)
        else problemPointCheck?.init()
      })
    },
    showSiteSupervision: () =>
      toggle(
        modes.modeSiteSupervision,
        () => {
          page.isShowSiteSupervision = true
          page.mapTitle = '工地监管'
          eventBus.emit('showSiteSupervisionList')
          eventBus.emit('initPopoverOfSiteSupervision', page.baseView)
        },
        () => (page.isShowSiteSupervision = false),
      ),
    showWellLidMaintain() {
      // Its screens lie in the history above the page; leaving them ends the mode.
      if (page.mode === modes.modeWellLidMaintain) return page.backToPage()
      // The mark is handed on only when it is set; otherwise the screen opens with an empty query.
      const { isFromPatrolRecord } = page.visit.query
      toggle(modes.modeWellLidMaintain, () => {
        void openScreen('wellLidMaintain', { query: isFromPatrolRecord ? { isFromPatrolRecord } : {} })
      })
    },
    showDesignConsultation: () =>
      toggle(
        modes.modeDesignConsultation,
        () => {
          page.isShowDesignConsultation = true
          page.mapTitle = '排水咨询'
        },
        () => (page.isShowDesignConsultation = false),
      ),
    showHandOverLedger: () =>
      toggle(modes.modeHandOverLedger, () => {
        page.mapTitle = '结构性缺陷'
        // `init` runs before the map is handed over; the regulatory ledger gets its map first.
        panels.handOverLedger?.init()
        handMapTo('handOverLedger')
      }),
    showDailyInspectionLedger: () =>
      toggle(modes.modeDailyInspectionLedger, () => {
        page.mapTitle = '结构性缺陷'
        panels.dailyInspectionLedger?.init()
        handMapTo('dailyInspectionLedger')
      }),
    showOutletProblemManage: () =>
      toggle(
        modes.modeOutletProblemManage,
        () => {
          page.isShowOutletProblemManage = true
          page.mapTitle = '排口问题管理'
        },
        () => (page.isShowOutletProblemManage = false),
      ),
    // Sets no mode of its own, so a second call resets and shows the log again.
    showReviewLog: () => void page.reset(() => panels.reviewLog?.showReviewLog()),
    // Needs no reset: the legend opens beside whatever tool is active.
    showMapLegend: () => panels.mapLegend?.showMapLegend(),
  }
}
