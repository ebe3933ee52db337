/*
 * Joins the drawing tools and the place queries with the buttons that start or end a tool. A tool
 * starts by setting `mode` and mostly `isQuery`, which taps and answers are later judged by, and
 * then calls on its panel. Most starts are handed to `page.reset` as a callback, so that what is
 * open gets dealt with first; the exceptions are those that must keep something open.
 */
import type { MapPage } from '../page/mapPage'
import * as modes from '../page/modeNumbers'
import { drawingTools, type DrawingTools } from './drawing'
import { placeQueries, type PlaceQueries } from './placeQueries'

/** Asks what lies at a place, and starts the tools that change the network. */
export interface QueryTools extends DrawingTools, PlaceQueries {
  /** The tool "查询", or "修改" for those who may. */
  showFacility: () => void
  showFacilityAdd: (options?: { isSewerage?: boolean }) => void
  connect: () => void
  trash: () => void
  startReceive: () => void
  receiveFacilityByPoint: () => void
  receiveFacilityByDraw: () => void
}

export function queryTools(page: MapPage): QueryTools {
  const { panels } = page

  function query() {
    page.mode = modes.modeQuery
    page.isQuery = true
    // Fetched ahead of the first tap; nothing here waits for it.
    void page.loadPanel('facilityDetail')
    page.showToast('请在地图上点击排水设施')
  }

  const isReceiving = () => [modes.modeReceivePoint, modes.modeReceiveArea].includes(page.mode)

  function pickByPoint() {
    page.showToast('请在地图上点击排水设施')
    page.mode = modes.modeReceivePoint
    page.mapTitle = '管线接收'
  }
  const startReceiving = () =>
    void page.reset(() => {
      pickByPoint()
      void page.withPanel('facilityReceive', (panel) => panel.startReceive())
    })

  return {
    ...drawingTools(page),
    ...placeQueries(page),

    showFacility() {
      const { currentModuleId } = page
      // A dredging order that the user has open waits behind the query.
      if (page.mode === modes.modeClearDredge) return query()

      // Only in these modules does a second press end the tool; in the others it begins afresh.
      const isOver = page.mode === modes.modeQuery && ['zxjc', 'cleanPipe', 'earthRisk'].includes(currentModuleId)
      void page.reset(() => {
        if (!isOver) {
          panels.facilityDetail?.reset()
          return query()
        }
        page.mode = modes.modeIdle
        // In this module taps go on being queries while idle, so there is no message that the
        // query is off.
        page.isQuery = currentModuleId === 'zxjc'
        if (!page.isQuery) page.showToast('查询功能已关闭')
      })
    },

    showFacilityAdd(options) {
      panels.facilityDetail?.reset()
      void page.reset(() => {
        page.isQuery = true
        page.mode = modes.modeAddPoint
        void page.withPanel('facilityAdd', (panel) => panel.open(options))
        // The mode has to be set by now, because `addMapPoint` takes its marker and the control it
        // shows from it.
        page.addMapPoint(page.baseView.center)
      })
    },

    connect() {
      panels.facilityDetail?.reset()
      void page.reset(() => {
        // The button is a switch: pressed while relating, it returns to idle.
        const isOver = page.mode === modes.modeConnect
        page.mode = isOver ? modes.modeIdle : modes.modeConnect
        page.isQuery = !isOver
        page.showToast(isOver ? '关联管线功能已关闭' : '关联管线功能已开启，请点击要关联管线')
      })
    },

    trash() {
      void page.reset(() => {
        page.showToast('请在地图上点击排水管线')
        page.mode = modes.modeTrash
        void page.withPanel('facilityTrash', (panel) => panel.startReceive())
      })
    },

    startReceive() {
      // Pressed while receiving, it only resets, with nothing to start afterwards.
      if (isReceiving()) void page.reset()
      else startReceiving()
    },
    receiveFacilityByPoint() {
      if (!isReceiving()) return startReceiving()
      // Another way to pick is no reason to give up what is picked.
      void page.withPanel('facilityReceive', (panel) => panel.queryPoint())
      pickByPoint()
    },
    receiveFacilityByDraw() {
      // No `reset` here, so what was picked by point stays. Once the area is drawn, the callback
      // goes back to picking by point.
      page.mode = modes.modeReceiveArea
      void page.withPanel('facilityReceive', (panel) => panel.queryArea(() => (page.mode = modes.modeReceivePoint)))
    },
  }
}
