import type { Component } from 'vue'
import type { ModuleId } from '@/session/menu'
import type { MapPage } from './mapPage'
import * as modes from './modeNumbers'
import type { PanelRef, Panels } from './panels'

/** How a panel stands on the page. */
interface PanelRow<R extends PanelRef> {
  /** Its component. A panel without one is not built yet. */
  load?: () => Promise<{ default: abstract new (...given: never[]) => Required<Panels>[R] }>
  /** It gets the map as soon as there is one; others get it when they open. */
  atStart?: true
  /** Where it shows, told to it as `visible`: in this module, in this mode, and under this condition. */
  module?: ModuleId
  mode?: modes.Mode
  when?: (page: MapPage) => boolean
  /** It does not exist elsewhere, where others are only hidden. */
  onlyThere?: true
  /** What it is given beside `visible`, and what its events do. */
  bind?: (page: MapPage) => Record<string, unknown>
}

type SharedType = 'concernManage' | 'clearDredge' | 'regulatoryLedger'
const pageTypeOf = (page: MapPage, panel: SharedType) => ({
  pageType: page[panel].pageType,
  'onUpdate:pageType': (type: string) => (page[panel].pageType = type),
})
const sites = (page: MapPage) => ({
  sitePopoverData: page.sitePopoverData,
  'onUpdate:sitePopoverData': (data: unknown[]) => (page.sitePopoverData = data),
})
const centre = ({ centerX, centerY }: MapPage) => ({ x: centerX, y: centerY })

/** Every panel of the map page, by its ref. They get the map in this order. */
export const panelTable: { [R in PanelRef]: PanelRow<R> } = {
  facilityDetail: { atStart: true, load: () => import('../query/QueryResult.vue') },
  facilityReceive: { atStart: true },
  facilityTrash: { atStart: true },
  markDetail: { atStart: true, load: () => import('../notes/MarkDetail.vue') },
  onlineMonitor: {
    atStart: true,
    when: (page) => page.showMonitor,
    load: () => import('../monitoring/MonitorDrawer.vue'),
  },
  mapLegend: { atStart: true, load: () => import('@/map/MapLegend.vue') },
  pipeTrace: { atStart: true, load: () => import('../trace/PipeTrace.vue') },
  facilityLog: { mode: modes.modeOperateLog, load: () => import('../log/FacilityLog.vue') },
  unitList: { atStart: true, module: 'unitJudge', mode: modes.modeUnitList },
  problemEdit: { atStart: true },
  problemPointCheck: { atStart: true, mode: modes.modeProblemPointCheck },
  siteSupervision: {
    atStart: true,
    when: (page) => page.isShowSiteSupervision,
    bind: (page) => ({ ...sites(page), isSiteSupervisionMenu: page.currentModuleId === 'siteSupervision' }),
  },
  designConsultation: { atStart: true, when: (page) => page.isShowDesignConsultation },
  outletProblemManage: { atStart: true, when: (page) => page.isShowOutletProblemManage },

  facilityAdd: { when: (page) => page.facilityCtrlVisible },
  problemReport: {
    load: () => import('../dataCheck/ProblemReport.vue'),
    mode: modes.modeProblemReport,
    bind: (page) => ({
      ...centre(page),
      wkt: page.problemReportWKT,
      distance: page.distance,
      onChange: (metres: number) => {
        page.distance = metres
        page.drawQuestionArea()
      },
      onClose: () => page.reset(),
    }),
  },
  concernManage: {
    mode: modes.modeConcernManage,
    bind: (page) => ({ ...centre(page), ...pageTypeOf(page, 'concernManage'), onClose: () => page.reset() }),
  },
  clearDredge: {
    mode: modes.modeClearDredge,
    bind: (page) => ({ ...pageTypeOf(page, 'clearDredge'), onClose: () => page.reset() }),
  },
  regulatoryLedger: {
    module: 'unitJudge',
    // Behind the trace that it has opened it stays as it was.
    when: (page) => page.mode === modes.modeRegulatoryLedger || page.isRegulatoryTrace,
    bind: (page) => ({
      ...pageTypeOf(page, 'regulatoryLedger'),
      pageVisible: page.mode === modes.modeRegulatoryLedger,
      onClose: page.closeReg,
    }),
  },
  sitePopover: { module: 'siteSupervision', bind: sites },
  reportIssue: { load: () => import('../report/RightPanel.vue') },
  reviewLog: { load: () => import('../dataCheck/ReviewLog.vue') },
  problemDetail: { load: () => import('../log/ProblemDetail.vue') },
  checkPoint: { load: () => import('../monitoring/CheckPoint.vue') },
  cleanPipe: {},
  earthRisk: { module: 'earthRisk' },
  unitBox: {},
  handOverLedger: { module: 'structuralDefects', onlyThere: true },
  dailyInspectionLedger: { module: 'structuralDefects', onlyThere: true },
  /** The household screens say themselves that they are there. */
  routerView: {},
}

const hasPlace = ({ module, mode, when }: PanelRow<PanelRef>) => Boolean(module || mode !== undefined || when)

/** Whether the panel shows; nothing for those that decide it themselves. */
export function isVisible(page: MapPage, ref: PanelRef): boolean | undefined {
  const row = panelTable[ref] as PanelRow<PanelRef>
  if (!hasPlace(row)) return undefined
  const { module = page.currentModuleId, mode = page.mode, when = () => true } = row
  return module === page.currentModuleId && mode === page.mode && when(page)
}

/** Questions that a tool asks over the map. Nobody calls them: the page's state says when they show. */
const popUps: (() => Promise<{ default: Component }>)[] = [
  () => import('../search/WayThere.vue'),
  () => import('../notes/NotePlace.vue'),
  () => import('../layers/SliceFound.vue'),
]

/** All that is built, as components. Only panels have a name. */
export async function loadPanels(): Promise<{ name?: PanelRef; component: Component }[]> {
  const panels = Object.entries(panelTable).flatMap(([name, { load }]) =>
    load ? { name: name as PanelRef, load } : [],
  )
  const all = [...panels, ...popUps.map((load) => ({ name: undefined, load }))]
  const loaded = all.map(async ({ name, load }) => {
    try {
      return { name, component: (await load()).default as Component }
    } catch (error) {
      // The others are of use without it.
      console.error(`[失败]加载${name}`, error)
      return []
    }
  })
  return (await Promise.all(loaded)).flat()
}
