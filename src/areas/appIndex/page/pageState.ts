import { reactive } from 'vue'
import type { ApiInstance } from '@/map/api'
import type { CityMap, Graphic, GraphicsLayer, InitedLayer, MapEntity, MapImageLayer, MapView } from '@/map/contract'
import type { Point } from '@/map/geometry'
import type { ProblemPoint } from '@/net/problemPointService'
import type { ReviewOrder } from '../dataCheck/orders'
import type { ModuleId } from '@/session/menu'
import { modeIdle, type Mode } from './modeNumbers'

/** What the map consists of. Panels get the first four through their `setUpArcgis`. */
export interface PageMap {
  apiInstance: ApiInstance
  /** Panels call it their `currentMap`. */
  baseMap: CityMap
  baseView: MapView
  mapEntity: MapEntity
  initedLayer: InitedLayer
  /** Pens, and temporary marks of the tools. */
  drawLayer: GraphicsLayer
  /** Where the user is, and what was asked to be shown: one thing at a time. */
  positionLayer: GraphicsLayer
  /** A problem point, and its lines. Both blink. */
  sparkleLayer: GraphicsLayer
  layerSparkle: GraphicsLayer
  /** Plants and pump stations. */
  facilityLayer: GraphicsLayer
  /** The notes on the map. External users have none. */
  markerLayer?: MapImageLayer
  mapMaskLayer?: MapImageLayer
}

/** What the tools and panels of the map page read and write. Map objects in it are never made reactive. */
export interface PageState extends PageMap {
  /** The map is set up. No tool or panel runs before. */
  isReady: boolean
  /** Another user has signed in, and this page is gone. */
  isOver: boolean

  /** Counts the tools that have ended, so that what one of them still waits for can be dropped. */
  endedTools: number

  /** Pixels of the map's lower part that lie under a drawer. */
  coveredHeight: number

  /** The active tool: see `modeNumbers.ts`. */
  mode: Mode
  /** Stands in the title bar. Tools and panels write it. */
  mapTitle: string
  /** The module that the page shows. */
  currentModuleId: ModuleId | ''

  /** The working chart is shown, with its tools. */
  isExecutionMode: boolean
  isEditMode: boolean
  /** Pipes can be received. */
  receiveVisible: boolean
  /** External users don't see the working chart. */
  isInternalUser: boolean
  showMonitor: boolean
  showMapTools: boolean
  /** The user looks at drainage units and changes nothing. */
  drainageUnitViewOnly: boolean

  /** Taps query facilities, while the tool does so at all. */
  isQuery: boolean
  /** A pipe is being related to a point: taps look for the other end. */
  isConnectLine: boolean
  /** The household screens take the taps. */
  isPsClick: boolean
  /** The marker that `addMapPoint` made last. */
  currentClickPoint?: Graphic
  /** Where the user is. */
  currentLocation?: Point

  /** A facility is being added, or a note: the marker stays under the crosshair. */
  facilityCtrlVisible: boolean
  markCtrlVisible: boolean
  /** The question where the note belongs is open. */
  showMark: boolean

  /** The middle of the map once it rests, with two decimals. */
  centerX: string
  centerY: string
  /** The address under the crosshair. Empty while the map moves, and where there is none. */
  targetAddress: string
  targetAddressVisible: boolean

  /** Metres around the middle of the map that a question to the data department is about. */
  distance: number
  problemReportWKT: string
  /** Open orders to check the data. */
  orderList: ReviewOrder[]

  /** What each panel shows, shared with it. */
  concernManage: { pageType: string }
  clearDredge: { pageType: string }
  isShowSiteSupervision: boolean
  isShowDesignConsultation: boolean
  isShowOutletProblemManage: boolean
  sitePopoverData: unknown[]
  /** The trace preview of unit supervision is open. */
  isRegulatoryTrace: boolean
  /** The problem point that is to be dealt with at once. */
  problemData?: ProblemPoint
  showProblemLayer: boolean
  /** Districts that the user is responsible for. */
  userDistrict: string[]
  /** What the user may do, as the menu grants it. */
  promission: {
    dataCheckOrder: { view: boolean; assgin: boolean; feedback: boolean; report: boolean; createAndRead: boolean }
    concernManage: { view: boolean }
  }
}

/** The fields as they are when the page opens. The map objects come with the set-up. */
export const freshState = (): Omit<PageState, keyof PageMap> => ({
  isReady: false,
  isOver: false,
  endedTools: 0,
  coveredHeight: 0,
  mode: modeIdle,
  mapTitle: '',
  currentModuleId: '',
  isExecutionMode: false,
  isEditMode: false,
  receiveVisible: false,
  isInternalUser: true,
  showMonitor: false,
  showMapTools: true,
  drainageUnitViewOnly: false,
  isQuery: false,
  isConnectLine: false,
  isPsClick: false,
  facilityCtrlVisible: false,
  markCtrlVisible: false,
  showMark: false,
  centerX: '',
  centerY: '',
  targetAddress: '',
  targetAddressVisible: false,
  distance: 10,
  problemReportWKT: '',
  orderList: [],
  concernManage: reactive({ pageType: 'list' }),
  clearDredge: reactive({ pageType: '' }),
  isShowSiteSupervision: false,
  isShowDesignConsultation: false,
  isShowOutletProblemManage: false,
  sitePopoverData: [],
  isRegulatoryTrace: false,
  showProblemLayer: true,
  userDistrict: [],
  promission: {
    dataCheckOrder: { view: false, assgin: false, feedback: false, report: false, createAndRead: false },
    concernManage: { view: false },
  },
})
