/*
 * Asks the pipe service what lies near a point or within a circle, and hands the groups to the
 * panel that suits the active mode. Both queries go through `ask`, which gives up the question
 * before it and drops an answer once the mode has changed. The circle that is drawn is also the
 * one whose WKT is sent, so the user sees the area that was searched.
 */
import { pipeService, type GridPoint, type PipeFeatureGroup } from '@/net/pipeService'
import { toast } from '@/shell/dialogs'
import { entriesOf } from '../facility/entries'
import type { MapPage } from '../page/mapPage'
import { modeAddPoint, modeConnect, modeQuery } from '../page/modeNumbers'
import type { Panel } from '../page/panels'
import type { SearchedPlace } from '../search/searchedPlace'
import { questions } from './questions'

export interface PlaceQueries {
  /**
   * Asks what lies at a point. The active tool decides what becomes of the answer. A searched place keeps its pin, and
   * the list leads to the navigation app.
   */
  queryFacility: (point: GridPoint | SearchedPlace, kind?: 'problem') => Promise<void>
  /** The same for all within so many metres. */
  queryByCircle: (centre: GridPoint, metres: number) => Promise<void>
  /** Answers the circle's WKT. */
  drawCircle: (centre: GridPoint, metres: number) => string
  /** Nobody waits for an answer any more. */
  giveUpQuery: () => void
}

/** So near, in pixels of the screen, a finger has to come. */
const reach: Partial<Record<number, number>> = { [modeQuery]: 25, [modeConnect]: 10 }
const reachOfOthers = 20

export function placeQueries(page: MapPage): PlaceQueries {
  const withDetail = (use: (detail: Panel<'facilityDetail'>) => void) => page.withPanel('facilityDetail', use)
  const { ask, giveUp } = questions(page)

  /** A new line begins at the first point that was hit. */
  function startConnection(groups: PipeFeatureGroup[]) {
    // Pipes are passed over even if they come first in the answer. Without any point the
    // connection does not start, and the user is told to choose again.
    const start = entriesOf(groups).find(({ isPoint }) => isPoint)
    if (!start) return void toast('未选中管点，请重新选择', { duration: 1500 })
    page.showToast(`已选中 [${start.usid ?? start.primaryField}]`)
    void withDetail((detail) => {
      detail.isEditMode = true
      detail.connectLine(start)
    })
  }

  function drawCircle(centre: GridPoint, metres: number) {
    const { Circle, createPolygon, polygonToWKT } = page.apiInstance
    const circle = new Circle({ center: centre, radius: metres })
    const outline = { color: [255, 255, 255], width: 1 }
    // The layer is emptied first, so circles do not pile up.
    page.drawLayer.removeAll()
    createPolygon(page.drawLayer, circle.rings, { color: [64, 158, 254, 0.2], outline })
    return polygonToWKT(circle)
  }

  return {
    giveUpQuery: giveUp,
    drawCircle,

    queryFacility(point, kind) {
      const { mode } = page
      const { x, y } = point
      // A searched place is told from a bare point by its key `name` alone.
      const searched = 'name' in point ? point : undefined
      page.drawLayer.removeAll()
      // The reach is fixed on the screen and converted for the present view, so a finger needs the
      // same precision at each zoom.
      const bufferDistance = page.apiInstance.screenLengthToMapLength(page.baseView, reach[mode] ?? reachOfOthers)
      return ask(
        pipeService.queryPipeByPoint({ x, y, bufferDistance }),
        (groups) => {
          // An empty answer goes to the panel too; only the hint about swiping needs a hit.
          if (mode === modeQuery) {
            if (groups.length) void toast('向左滑动查看详情', { duration: 1000 })
            void withDetail((detail) => {
              detail.showQueryResult(groups, { searched })
              void page.baseView.keepInSight({ x, y })
            })
            // `addMapPoint` empties the position layer, so it must not run for a searched place.
            if (!searched) page.addMapPoint({ x, y })
          } else if (mode === modeConnect) {
            // Any hit gets a marker, even a lone pipe, though `startConnection` then refuses it.
            if (groups.length) page.addMapPoint({ x, y })
            startConnection(groups)
          } else if (kind === 'problem' && groups.length) {
            void page.withPanel('problemEdit', (panel) => panel.open(page.problemData, groups))
          }
        },
        '系统错误,请稍后再试',
      )
    },

    queryByCircle: (centre, metres) =>
      ask(
        pipeService.queryFacilityByWKT(drawCircle(centre, metres)),
        (groups) => {
          if (!groups.length) page.showToast('该区域无设施信息')
          // `ask` lets the answer through only if the mode is still that of the question, so
          // reading it here is the same as reading it before.
          if (page.mode === modeAddPoint) {
            page.mapTitle = '新增管点'
            void withDetail((detail) => detail.showQueryResultAdd(groups))
          } else if (page.mode === modeConnect) {
            page.mapTitle = '关联管点'
            // Unlike the other two branches, this one opens no panel for an empty answer.
            if (groups.length) void withDetail((detail) => detail.showQueryResultAdd(groups))
          } else {
            page.mapTitle = '管线详情'
            void withDetail((detail) => detail.showQueryResult(groups, { isLocation: true }))
          }
        },
        '查询失败，请稍后再试.',
      ),
  }
}
