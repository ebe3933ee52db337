import { moduleRegistry } from '@/session/moduleRegistry'
import type { HomeMenuEntry, ModuleId } from '@/session/menu'
import { cleanTaskStore } from '@/session/cleanTaskStore'
import { patrolTaskStore } from '@/session/patrolTaskStore'
import { eventBus } from '@/shell/eventBus'
import { userStore } from '@/session/userStore'
import type { MapPage } from './mapPage'
import { modeIdle } from './modeNumbers'
import type { PageState } from './pageState'
import { showStations } from '../monitoring/stations'

/** What makes one kind of map work different from the others. */
interface ModuleRow {
  /** Whose network it shows: nobody's but the devices', the working chart, or the standard library. */
  group: 'monitoring' | 'execution' | 'standard'
  title: string
  /** Node of the layer tree that is ticked here alone. */
  layer?: string
  /** Nobody edits the network here, whatever their rights. */
  readOnly?: true
  /** The panel that the work begins with. */
  open?: (page: MapPage) => void
}

export const moduleTable: Partial<Record<ModuleId, ModuleRow>> = {
  zxjc: { group: 'monitoring', title: '监测检测', layer: '运行监测', open: (page) => void showStations(page) },
  gwyxt: { group: 'execution', title: '管网运行图' },
  sjsc: { group: 'execution', title: '管网运行图' },
  unitJudge: { group: 'execution', title: '排水单元核查', layer: '排水单元', open: openUnits },
  clearDredge: { group: 'execution', title: '清疏工单', readOnly: true, open: (page) => page.showClearDredge() },
  wellLidMaintain: {
    group: 'execution',
    title: '井盖维修',
    readOnly: true,
    open: (page) => page.showWellLidMaintain(),
  },
  cleanPipe: {
    group: 'execution',
    title: '洗管洗井',
    readOnly: true,
    open(page) {
      page.panels.cleanPipe?.openList()
      page.showCleanPipe()
    },
  },
  earthRisk: {
    group: 'execution',
    title: '地陷风险专题',
    readOnly: true,
    open(page) {
      page.panels.earthRisk?.openList()
      page.showEarthRisk()
    },
  },
  problemPointCheck: { group: 'execution', title: '问题点复核', open: (page) => page.showProblemList() },
  siteSupervision: {
    group: 'execution',
    title: '工地监管',
    layer: '工地监管',
    open: (page) => page.showSiteSupervision(),
  },
  'design-consultation': { group: 'execution', title: '排水咨询', open: (page) => page.showDesignConsultation() },
  structuralDefects: { group: 'execution', title: '结构性缺陷' },
  outletProblemManage: { group: 'execution', title: '排口问题管理', open: (page) => page.showOutletProblemManage() },
  gwjs: { group: 'standard', title: '管网标准库', layer: '接收管线' },
  gwdt: { group: 'standard', title: '管网标准库', open: (page) => page.showFacility() },
}

/** An entry that is no map module shows the standard library, and so does a page that was loaded anew. */
const standardLibrary: HomeMenuEntry = { id: 'gwdt', text: '管网标准库', link: 'appIndex' }
export const moduleOf = (id: ModuleId | ''): ModuleRow => (id && moduleTable[id]) || moduleTable.gwdt!

/** Nodes of the layer tree that belong to one module each. */
const ownLayers = Object.values(moduleTable).flatMap(({ layer }) => layer ?? [])

function openUnits(page: MapPage) {
  if (page.drainageUnitViewOnly) return
  if (page.visit.query.isFromPatrolRecord) page.showRegulatoryLedger()
  else page.showUnitList()
}

/** Title and tools of a module. They are there at once; what is on the map follows when the map is there. */
export function toolsOf(id: ModuleId | ''): Partial<PageState> {
  const { group, title, readOnly } = moduleOf(id)
  return {
    currentModuleId: id,
    mapTitle: title,
    isExecutionMode: group === 'execution',
    isEditMode: group === 'execution' && !readOnly && Boolean(moduleRegistry.checkHasPermission('edit-execution-map')),
    receiveVisible: id === 'gwjs',
    showMonitor: group === 'monitoring',
    showMapTools: true,
    drainageUnitViewOnly: id === 'unitJudge' && userStore.hasPermission('drainage-unit-view'),
  }
}

export interface ModuleActions {
  /**
   * Shows the module that the user has chosen. Answers false when the user goes on with a tool of the present
   * one instead: it stays, as it is.
   */
  showModule: () => Promise<boolean>
}

export function moduleActions(page: MapPage): ModuleActions {
  let shown: HomeMenuEntry | undefined
  let chartWasShown = false

  /** The notes lie on the map wherever the working chart does, hidden until somebody asks for them. */
  function layChart() {
    if (!chartWasShown) page.panels.mapLegend?.checkLayer(true, '接户井')
    if (page.markerLayer) page.baseMap.add(page.markerLayer, chartWasShown ? 3 : 17)
    chartWasShown = true
  }

  async function showModule() {
    const entry = moduleRegistry.getCurrentModule() ?? standardLibrary
    if (!(await page.reset())) {
      if (shown) moduleRegistry.setCurrentModule(shown)
      return false
    }
    shown = entry
    const { id } = entry
    closeOthers(page, id)
    page.mode = modeIdle
    Object.assign(page, toolsOf(id))
    eventBus.emit('changeModule', entry)
    goWhereTheyWork(page)

    showLayers(page, id)
    if (moduleOf(id).group !== 'standard') layChart()
    moduleOf(id).open?.(page)
    if (moduleOf(id).group === 'execution') void page.loadOrders()
    eventBus.emit('showCheckPoint', id === 'zxjc' && checksIn())
    if (id === 'zxjc' && checksIn()) page.panels.checkPoint?.initData()
    return true
  }
  return { showModule }
}

const checksIn = () => ['checkpoint-worker', 'checkpoint-leader'].some(userStore.hasPermission)

/** Who comes from a patrol or from cleaning sees the part of the city that lay before them. */
function goWhereTheyWork(page: MapPage) {
  const { isFromPatrol, isFromClean } = page.visit.query
  const store = isFromPatrol ? patrolTaskStore : isFromClean ? cleanTaskStore : undefined
  const view = store?.getMapInstance()?.baseView
  if (view) page.setMapCenter(view.center.x, view.center.y, view.zoom)
}

/** All that other modules have opened, before the module's own panel opens: some of them set the page's mode. */
function closeOthers(page: MapPage, id: ModuleId) {
  const { facilityDetail, reviewLog, unitList, cleanPipe, earthRisk } = page.panels
  facilityDetail?.closeFacilityDetail(true)
  reviewLog?.closePanel()
  if (id !== 'unitJudge') {
    unitList?.reset()
    page.removePshAggregationLayer()
  }
  if (id !== 'cleanPipe') cleanPipe?.reset()
  if (id !== 'earthRisk') earthRisk?.reset()
  page.isShowSiteSupervision = false
  page.isShowDesignConsultation = false
  page.isShowOutletProblemManage = false
}

/** Ticks what the module is about in the layer tree, and nothing of another one. */
function showLayers(page: MapPage, id: ModuleId) {
  const { group, layer } = moduleOf(id)
  const { mapEntity, panels } = page
  const tick = (node: string, visible: boolean) => panels.mapLegend?.checkLayer(visible, node)

  tick('管网运行图', group !== 'standard')
  for (const own of ownLayers) tick(own, own === layer)
  if (group === 'standard') mapEntity.showLayerById('pipeLineLayer')
  else mapEntity.hideLayerById('pipeLineLayer')
  showProblems(page, id === 'problemPointCheck')

  page.facilityLayer.visible = group === 'monitoring'
  page.showMarkLayer(false)
}

/** The faults that the data department has found lie over the network. */
function showProblems(page: MapPage, visible: boolean) {
  const id = 'problemAnalysisi'
  if (!visible) return page.mapEntity.hideLayerById(id)
  page.mapEntity.showLayerById(id)
  const layer = page.mapEntity.getLayerById(id)
  page.showProblemLayer = Boolean(layer)
  if (!layer) return
  page.baseMap.reorder(layer, 200)
  page.filirerProblemMap()
}
