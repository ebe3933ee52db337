import { moduleRegistry } from '@/session/moduleRegistry'
import type { HomeMenuEntry, ModuleId } from '@/session/menu'
import { cleanTaskStore } from '@/session/cleanTaskStore'
import { patrolTaskStore } from '@/session/patrolTaskStore'
import { eventBus } from '@/shell/eventBus'
import { userStore } from '@/session/userStore'
import type { MapPage } from './mapPage'
import { modeIdle } from './modeNumbers'
import type { PageState } from './pageState'
import type { ModuleRow } from './panels'
import { declarations, panelsOf } from './panelTable'

/** These show the network and have no panel of their own. */
const moduleTable: Partial<Record<ModuleId, ModuleRow>> = {
  gwyxt: { group: 'execution', title: '管网运行图' },
  sjsc: { group: 'execution', title: '管网运行图' },
  gwjs: { group: 'standard', title: '管网标准库', layer: '接收管线' },
  gwdt: { group: 'standard', title: '管网标准库', open: (page) => page.showFacility() },
}
for (const { modules } of declarations) Object.assign(moduleTable, modules)

/** An entry that is no map module shows the standard library, and so does a page that was loaded anew. */
const standardLibrary: HomeMenuEntry = { id: 'gwdt', text: '管网标准库', link: 'appIndex' }
export const moduleOf = (id: ModuleId | ''): ModuleRow => (id && moduleTable[id]) || moduleTable.gwdt!

/** Nodes of the layer tree that belong to one module each. */
const ownLayers = Object.values(moduleTable).flatMap(({ layer }) => layer ?? [])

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
  /** The module that the user has chosen stands already. */
  showsModule: () => boolean
}

export function moduleActions(page: MapPage): ModuleActions {
  let shown: HomeMenuEntry | undefined
  /** Its own tool has been opened. */
  let isComplete = false
  let chartWasShown = false
  let shows = 0

  /** The notes lie on the map wherever the working chart does, hidden until somebody asks for them. */
  function layChart() {
    if (!chartWasShown) page.panels.mapLegend?.checkLayer(true, '接户井')
    if (page.markerLayer) page.baseMap.add(page.markerLayer, chartWasShown ? 3 : 17)
    chartWasShown = true
  }

  const chosen = () => moduleRegistry.getCurrentModule() ?? standardLibrary

  async function showModule() {
    const entry = chosen()
    if (!(await page.reset())) {
      if (shown) moduleRegistry.setCurrentModule(shown)
      return false
    }
    shown = entry
    isComplete = false
    const { id } = entry
    // Before the module's own panel opens: some panels set the page's mode when they close.
    for (const { beforeModule } of declarations) beforeModule?.(page, id)
    page.mode = modeIdle
    Object.assign(page, toolsOf(id))
    goWhereTheyWork(page)

    showLayers(page, id)
    if (moduleOf(id).group !== 'standard') layChart()
    if (moduleOf(id).group === 'execution') void page.loadOrders()

    const own = ++shows
    await Promise.all(panelsOf(id).map(page.loadPanel))
    // Who has left meanwhile must not be called back by a module that opens a screen.
    if (own !== shows || page.isOver || !page.isHere) return true
    isComplete = true
    eventBus.emit('changeModule', entry)
    // A tool that was taken up while the panels were loading stays.
    if (page.mode === modeIdle || moduleOf(id).group === 'monitoring') moduleOf(id).open?.(page)
    return true
  }
  return { showModule, showsModule: () => isComplete && chosen().id === shown?.id }
}

/** Who comes from a patrol or from cleaning sees the part of the city that lay before them. */
function goWhereTheyWork(page: MapPage) {
  const { isFromPatrol, isFromClean } = page.visit.query
  const store = isFromPatrol ? patrolTaskStore : isFromClean ? cleanTaskStore : undefined
  const view = store?.getMapInstance()?.baseView
  if (view) page.setMapCenter(view.center.x, view.center.y, view.zoom)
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
