import { inject, provide, shallowReactive, type InjectionKey } from 'vue'
import { backActions, type BackActions } from './back'
import { dataCheckTools, type DataCheckTools } from '../dataCheck/tools'
import { layerTools, type LayerTools } from '../layers/tools'
import { modeActions, type ModeActions } from './modes'
import { moduleActions, type ModuleActions } from './modules'
import { noteTools, type NoteTools } from '../notes/tools'
import { freshState, type PageState } from './pageState'
import type { Panels } from './panels'
import { panelTools, type PanelTools } from './panelTools'
import { queryTools, type QueryTools } from '../query/tools'
import { reportTools, type ReportTools } from '../report/tools'
import { searchTools, type SearchTools } from '../search/tools'
import { traceTools, type TraceTools } from '../trace/tools'
import { logTools, type LogTools } from '../log/tools'
import { viewActions, type ViewActions } from './viewActions'
import { visitActions, type VisitActions } from './visits'

/** The map page as its tools and panels know it: `useMapPage()`. */
export interface MapPage
  extends
    PageState,
    ViewActions,
    ModeActions,
    ModuleActions,
    VisitActions,
    BackActions,
    PanelTools,
    QueryTools,
    SearchTools,
    LayerTools,
    NoteTools,
    TraceTools,
    DataCheckTools,
    ReportTools,
    LogTools {
  readonly panels: Panels
}

export function createMapPage(): MapPage {
  const page = shallowReactive({
    ...freshState(),
    panels: shallowReactive<Panels>({}),
  }) as unknown as MapPage
  const parts = [
    viewActions,
    modeActions,
    moduleActions,
    visitActions,
    backActions,
    panelTools,
    queryTools,
    searchTools,
    layerTools,
    noteTools,
    traceTools,
    dataCheckTools,
    reportTools,
    logTools,
  ]
  return Object.assign(page, ...parts.map((part) => part(page)))
}

const key: InjectionKey<MapPage> = Symbol('mapPage')
export const provideMapPage = (page: MapPage) => provide(key, page)

/** For everything that stands on the map page, the screens inside it too. */
export function useMapPage(): MapPage {
  const page = inject(key)
  if (!page) throw new Error('Not on the map page')
  return page
}
