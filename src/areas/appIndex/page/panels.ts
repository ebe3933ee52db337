import type { ApiInstance } from '@/map/api'
import type { MapEntity, MapView, TapEvent } from '@/map/contract'
import type { Point } from '@/map/geometry'
import type { GetsMap, HearsTaps, StepsBack } from '@/map/panel'
import type { PipeFeature, PipeFeatureGroup } from '@/net/pipeTypes'
import type { ProblemPoint } from '@/net/problemPointService'
import type { MapNote } from '../notes/notes'

type Shown = Record<string, unknown> & { type?: string }

/**
 * What the page calls on its panels. A panel that is not built yet, or stands in another module, is missing:
 * `page.panels.unitList?.openList()`. A panel offers these members through `defineExpose`.
 */
export interface Panels {
  facilityDetail?: {
    setUpArcgis: (apiInstance: ApiInstance, baseView: MapView, mapEntity: MapEntity) => void
    isEditMode: boolean
    showQueryResult: (groups: PipeFeatureGroup[], fromCircle?: boolean) => void
    /** Only to choose a point from, for a new pipe or a relation. */
    showQueryResultAdd: (groups: PipeFeatureGroup[], centre: Point) => void
    showConnectPointFlag: (feature: PipeFeature & { usid: string }) => void
    connectLine: () => void
    /** Silent, it does not ask the page to go back to the query tool. */
    closeFacilityDetail: (silent?: boolean) => void
    reset: () => void
  }
  facilityAdd?: {
    setUpArcgis: (...given: [...Parameters<GetsMap['setUpArcgis']>, options?: { isSewerage?: boolean }]) => void
  }
  facilityReceive?: GetsMap & {
    startReceive: () => void
    /** Back to picking by tap. */
    queryPoint: () => void
    /** `done` is called when an area was drawn. */
    queryArea: (done: () => void) => void
    /** Asks about picks that were not received yet. Fulfilled with false when the user stays with them. */
    close: () => Promise<boolean>
  }
  facilityTrash?: GetsMap & { startReceive: () => void; cancle: () => Promise<void> }
  markDetail?: GetsMap & {
    markDetailVisible: boolean
    /** With a place for a new note, or with the notes found at one. */
    open: (x?: number, y?: number, notes?: MapNote[]) => void
    close: () => void
  }
  onlineMonitor?: GetsMap & {
    collectionListVisible: boolean
    /** Brings the list up, which lies low while other tools are at work. */
    showList: () => void
    openFacilityDetail: (facility: unknown) => void
    /** Draws level gauges as pins, or as points. */
    resetFacilityIcon: (large: boolean) => void
  }
  mapLegend?: GetsMap & {
    mapLegendVisible: boolean
    showMapLegend: () => void
    /** Ticks a node of the layer tree, or takes its tick away. */
    checkLayer: (visible: boolean, nodeName: string) => void
  }
  pipeTrace?: GetsMap & { open: () => void; reset: () => void }
  facilityLog?: { openLog: () => void; reset: () => void }
  unitList?: GetsMap & { openList: () => void; reset: () => void; cancle: () => void; getUnitList: () => unknown[] }
  problemEdit?: GetsMap & {
    pageVisible: boolean
    open: (problem: ProblemPoint | undefined, groups: PipeFeatureGroup[]) => void
    close: () => void
  }
  problemPointCheck?: GetsMap & {
    init: () => void
    setDetailData: (id: string | number) => void
    close: () => void
    /** Review states, such as "0,1,2". */
    filirerProblemMap: (states: string) => void
    tabName: string
    searchForm: { type?: string; status?: string }
  }
  siteSupervision?: GetsMap
  designConsultation?: GetsMap
  outletProblemManage?: GetsMap
  problemReport?: object
  concernManage?: GetsMap & HearsTaps & StepsBack
  clearDredge?: GetsMap & HearsTaps & StepsBack
  regulatoryLedger?: GetsMap & HearsTaps & StepsBack & { setUnitCuuid: (jumpData?: UnitJump) => void }
  sitePopover?: object
  /** The form of a data problem. Its tag is `right-panel`. */
  reportIssue?: {
    open: (areaWkt: string) => void
    /** Asks first. Fulfilled with false when the user stays. */
    close: () => Promise<boolean>
  }
  reviewLog?: { showReviewLog: () => void; closePanel: () => void }
  problemDetail?: { open: (record: Shown) => void; close: () => void }
  checkPoint?: { initData: () => void }
  cleanPipe?: GetsMap & { openList: () => void; reset: () => void }
  earthRisk?: GetsMap & { openList: () => void; reset: () => void }
  unitBox?: { init: (tap: TapEvent) => void; initWithAgg: (cluster: object) => void }
  handOverLedger?: GetsMap & { init: () => void; close: () => void }
  dailyInspectionLedger?: GetsMap & { init: () => void; close: () => void }
  /** The household screens, which stand in their own place on the page. */
  routerView?: HearsTaps & { resetFunc?: () => void }
}

/** A drainage unit that the ledger opens with. */
export interface UnitJump {
  type?: string
  unitCuuid?: string
}

export type PanelRef = keyof Panels
