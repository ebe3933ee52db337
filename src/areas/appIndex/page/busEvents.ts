import type { HomeMenuEntry } from '@/session/menu'
import type { ApiInstance } from '@/map/api'
import type { CityMap, MapEntity, MapView } from '@/map/contract'
import type { GridPoint } from '@/net/pipeTypes'
import type { ProblemPoint } from '@/net/problemPointService'
import { useBus, type BusEvents } from '@/shell/eventBus'
import type { ConnectionWell } from '../layers/tools'
import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'
import { problemMarks } from './problemMarks'
import type { HandedRecord } from './visits'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /* What others ask of the map page */

    setMapTitle: string
    /** Orders to check the data have changed. */
    'review-log-update': void
    /** Shows an area of the grid, as WKT. */
    'locate-wkt': string | undefined
    /** The list of facilities has closed. */
    'close-facility-detail': void
    /** Shows a record. Whoever opens the page for it sends the record along as `data`, too. */
    'go-map': HandedRecord
    /** Metres around the place that was asked about last. */
    'update-query-distance': number
    /** A pipe is to be related to the point. */
    'update-current-query-point': GridPoint
    'new-update-current-query-point': GridPoint & { facility?: unknown }
    /** The phone's back key was pressed over a panel. */
    'go-apphome': void
    /** A well is to be tied to its drainage slice. */
    'connect-pipe-user': ConnectionWell
    locateToPoint: GridPoint & { zoom?: number | string }
    /** The trace preview of unit supervision opens or closes. */
    isRegulatoryTrace: boolean
    /** The pipe data at a problem point are to be put right at once. */
    immediatelyDealPoint: ProblemPoint
    'close-problem-check': void
    /** Shows a problem point, or takes away the one that is shown. */
    'drawn-promblem-lineAndPoint': ProblemPoint & { draw: boolean }
    /** The back end has changed what it draws. */
    'set-center-map': void
    showSiteSupervision: void

    /* What the map page tells */

    'get-map': { apiInstance: ApiInstance; map: CityMap; view: MapView; mapEntity: MapEntity }
    changeModule: HomeMenuEntry
    showSiteSupervisionList: void
    'set-problem-detail-data': ProblemPoint
    /** The user has left the record of a change. */
    'close-pipe-log': void
  }
}

/** Answers what others ask of the page, for as long as it lives. */
export function answerBus(page: MapPage) {
  const hear = <K extends keyof BusEvents>(name: K, answer: (payload: BusEvents[K]) => void) =>
    useBus(name, (payload) => {
      // What has to be shown is shown once the map is there; the rest had nothing to work on.
      if (page.isReady) answer(payload)
    })

  const showProblem = problemMarks(page)

  hear('setMapTitle', (title) => (page.mapTitle = title))
  hear('review-log-update', () => void page.loadOrders())
  useBus('locate-wkt', (wkt) => void (wkt && page.locateArea(wkt)))
  hear('close-facility-detail', () =>
    page.reset(() => {
      if (!page.showMonitor) page.showFacility()
    }, true),
  )
  useBus('go-map', page.showRecord)
  hear('update-query-distance', (metres) => {
    const { geometry } = page.currentClickPoint ?? {}
    const asked = page.mode === modes.modeConnect && geometry?.type === 'point' ? geometry : page.currentLocation
    if (asked) void page.queryByCircle(asked, metres)
  })
  hear('update-current-query-point', (point) => {
    void page.queryByCircle(point, 10)
    page.isConnectLine = true
    page.isQuery = false
  })
  hear('new-update-current-query-point', (point) => void page.queryByCircle(point, 10))
  hear('go-apphome', () => {
    if (page.mode === modes.modeIdle) return page.stepBack()
    void page.reset(() => {
      page.mode = modes.modeIdle
      page.markCtrlVisible = page.showMark = false
    })
  })
  hear('connect-pipe-user', page.connectPipeUser)
  hear('locateToPoint', ({ x, y, zoom }) => page.showPlace({ x, y }, Number(zoom) || undefined))
  hear('isRegulatoryTrace', (open) => {
    if (!open && page.mode !== modes.modeSewerage) void page.reset(() => (page.mode = modes.modeRegulatoryLedger))
    page.isRegulatoryTrace = open
  })
  hear('immediatelyDealPoint', (problem) => {
    page.problemData = problem
    page.showFacility()
    page.mode = modes.modeIdle
    const place = new page.apiInstance.Point(problem.x ?? 0, problem.y ?? 0)
    void page.queryFacility(place, 'problem')
  })
  hear('close-problem-check', () => page.showProblemList())
  hear('drawn-promblem-lineAndPoint', showProblem)
  hear('set-center-map', () => {
    setTimeout(() => {
      if (!page.isReady) return
      const { x, y } = page.baseView.center
      page.setMapCenter(x + 0.001, y)
    }, 3000)
  })
  hear('showSiteSupervision', () => {
    if (page.mode !== modes.modeSiteSupervision) page.showSiteSupervision()
  })
}
