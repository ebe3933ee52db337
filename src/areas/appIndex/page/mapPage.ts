/*
 * Builds the one object that the map page, its tools and its panels share. It starts as plain
 * state, each part receives it and returns its functions, and these are merged into it. Components
 * below the provider get the same object by injection.
 */
import { inject, provide, shallowReactive, type InjectionKey } from 'vue'
import { backActions, type BackActions } from './back'
import { dataCheckTools, type DataCheckTools } from '../dataCheck/tools'
import { layerTools, type LayerTools } from '../layers/tools'
import { modeActions, type ModeActions } from './modes'
import { moduleActions, type ModuleActions } from './modules'
import { noteTools, type NoteTools } from '../notes/tools'
import { freshState, type PageMap, type PageState } from './pageState'
import { panelLoader, type PanelLoader } from './panelLoader'
import type { PageActions, Panels } from './panels'
import { declarations } from './panelTable'
import { queryTools, type QueryTools } from '../query/tools'
import { reportTools, type ReportTools } from '../report/tools'
import { searchTools, type SearchTools } from '../search/tools'
import { viewActions, type ViewActions } from './viewActions'
import { visitActions, type VisitActions } from './visits'

/** The map page as its tools know it. Panels see less of it: `useMapPage()`. */
export interface MapPage
  extends
    PageState,
    ViewActions,
    ModeActions,
    ModuleActions,
    VisitActions,
    BackActions,
    PanelLoader,
    PageActions,
    QueryTools,
    SearchTools,
    LayerTools,
    NoteTools,
    DataCheckTools,
    ReportTools {
  /**
   * Parts such as `backActions` keep this object from the moment they are built, so change its
   * members and never replace it.
   */
  readonly panels: Panels
}

export function createMapPage(): MapPage {
  // Shallow, so the map objects in the state are not wrapped in proxies. For the same reason
  // `panels` needs a reactive object of its own. The cast runs ahead of the facts: the functions
  // are missing until the parts are merged.
  const page = shallowReactive({
    ...freshState(),
    panels: shallowReactive<Panels>({}),
  }) as unknown as MapPage
  // Where two parts return the same name, the later one wins, and the panels' declarations come
  // last.
  const parts = [
    viewActions,
    modeActions,
    moduleActions,
    visitActions,
    backActions,
    panelLoader,
    queryTools,
    searchTools,
    layerTools,
    noteTools,
    dataCheckTools,
    reportTools,
    ...declarations.flatMap(({ actions }) => actions ?? []),
  ]
  // All parts are built before anything is merged. A part may keep `page`, but must not call
  // another part's function until it is used later.
  return Object.assign(page, ...parts.map((part) => part(page)))
}

const key: InjectionKey<MapPage> = Symbol('mapPage')
export const provideMapPage = (page: MapPage) => provide(key, page)

/** For the page's own components. */
export function useWholePage(): MapPage {
  const page = inject(key)
  if (!page) throw new Error('Not on the map page')
  return page
}

/**
 * Narrows the type only: at run time a panel holds the whole page. A member missing here has to be
 * named by the panel that needs it.
 */
type ForEveryPanel =
  | keyof Pick<PageMap, 'apiInstance' | 'baseMap' | 'baseView' | 'mapEntity' | 'drawLayer' | 'positionLayer'>
  | 'isReady'
  | 'mode'
  | 'mapTitle'
  | 'currentModuleId'
  | 'currentLocation'
  | 'centerX'
  | 'centerY'
  | 'reset'
  | 'setMapCenter'
  | 'showPlace'
  | 'resetPositionLayer'
  | 'addMapPoint'
  | 'addMapLine'
  | 'addMapSurface'
  | 'showToast'

/** What every panel may use of the page, and the members that it names beside. */
export type PanelPage<More extends keyof MapPage = never> = Pick<MapPage, ForEveryPanel | More>

/** For panels and the screens inside the page: `useMapPage<'loadOrders' | 'orderList'>()`. */
export const useMapPage = <More extends keyof MapPage = never>(): PanelPage<More> => useWholePage()
