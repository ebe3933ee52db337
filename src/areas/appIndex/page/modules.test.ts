/*
 * Chooses modules in the registry, lets `showModule` carry them out, and compares title, mode,
 * edit right and ticked layers. The page and the set of ticked layers live through a whole test,
 * so leftovers of an earlier module would show. The other tests cover a refused change, a page
 * that lies under another screen, and a registry without a module.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { moduleRegistry } from '@/session/moduleRegistry'
import type { HomeMenuEntry, ModuleId } from '@/session/menu'
import { menuTable, themeTable } from '@/areas/appHome/menuTable'
import type { MapPage } from './mapPage'
import { pageWithMap, putPanel } from './pageForTests'

vi.mock('../monitoring/stations')

const entries = [...menuTable, ...themeTable].filter(({ link }) => link === 'appIndex')
/**
 * An id that neither table links to the map page gets a bare entry, with the id as its text.
 */
const entry = (id: string): HomeMenuEntry => entries.find((one) => one.id === id) ?? { id: id as ModuleId, text: id }

let page: MapPage
/** What is ticked in the layer tree. */
let ticked: Set<string>

beforeEach(() => {
  moduleRegistry.clearPermission()
  // Without this grant `isEditMode` would be false everywhere. With it, only modules of the
  // execution group that are not read-only may edit.
  moduleRegistry.setPermission('edit-execution-map', {})
  ticked = new Set()
  page = pageWithMap({ showWellLidMaintain: () => void (page.mode = 29) })
  putPanel(page, 'mapLegend', { checkLayer: (on, name) => void (on ? ticked.add(name) : ticked.delete(name)) })
  // These set the page's mode whenever they are told to close.
  for (const panel of ['unitList', 'cleanPipe', 'earthRisk'] as const) {
    // A `reset` that came after the module's own tool had opened would turn the 25 of `earthRisk`
    // into 0.
    putPanel(page, panel, { reset: () => void (page.mode = 0), openList: vi.fn(), cancle() {} })
  }
})

/**
 * The registry comes first, because `showModule` takes no argument and reads the choice from
 * there.
 */
async function show(id: string) {
  moduleRegistry.setCurrentModule(entry(id))
  return page.showModule()
}

/**
 * The second node is ticked once, by the first module outside the standard group, and stays. That
 * is why the rows of the standard library list it without the first.
 */
const chart = ['管网运行图', '接户井']

describe('showModule', () => {
  it.each([
    { id: 'zxjc', title: '监测检测', mode: 0, layers: [...chart, '运行监测'] },
    { id: 'gwyxt', title: '管网运行图', mode: 0, layers: chart, edits: true },
    { id: 'unitJudge', title: '排水单元核查', mode: 25, layers: [...chart, '排水单元'], edits: true },
    { id: 'clearDredge', title: '清疏工单', mode: 23, layers: chart },
    { id: 'wellLidMaintain', title: '井盖维修', mode: 29, layers: chart },
    { id: 'cleanPipe', title: '洗管洗井', mode: 24, layers: chart },
    { id: 'earthRisk', title: '地陷风险专题', mode: 25, layers: chart },
    { id: 'problemPointCheck', title: '问题点复核', mode: 27, layers: chart, edits: true },
    { id: 'siteSupervision', title: '工地监管', mode: 28, layers: [...chart, '工地监管'], edits: true },
    { id: 'design-consultation', title: '排水咨询', mode: 30, layers: chart, edits: true },
    { id: 'structuralDefects', title: '结构性缺陷', mode: 0, layers: chart, edits: true },
    { id: 'outletProblemManage', title: '排口问题管理', mode: 33, layers: chart, edits: true },
    { id: 'gwjs', title: '管网标准库', mode: 0, layers: ['接户井', '接收管线'] },
    { id: 'gwdt', title: '管网标准库', mode: 5, layers: ['接户井'] },
    { id: 'psjb', title: '管网标准库', mode: 5, layers: ['接户井'] },
  ])('shows $id, whatever was shown before', async ({ id, title, mode, layers, edits = false }) => {
    // Four predecessors in turn on the same page. The last is swapped for `zxjc`, which would
    // otherwise follow only itself there.
    for (const before of ['earthRisk', 'unitJudge', 'gwjs', id === 'zxjc' ? 'gwyxt' : 'zxjc']) {
      await show(before)
      await show(id)
      expect(page).toMatchObject({ currentModuleId: id, mapTitle: title, mode, isEditMode: edits })
      expect([...ticked].sort()).toEqual([...layers].sort())
    }
  })

  it('keeps module, mode and menu entry when the user stays with pipes picked for reception', async () => {
    await show('gwjs')
    page.mode = 8
    // The refusal comes when the registry already names `earthRisk`, so `showModule` has to put
    // `gwjs` back.
    putPanel(page, 'facilityReceive', { close: async () => false })
    expect(await show('earthRisk')).toBe(false)
    expect(page).toMatchObject({ currentModuleId: 'gwjs', mode: 8 })
    expect(moduleRegistry.getCurrentModule()?.id).toBe('gwjs')
  })

  it('opens nothing over another screen, and what was left half shown is shown at the return', async () => {
    page.isHere = false
    // Title and layers are set even so, but `showModule` returns before it opens the tool, and the
    // module counts as incomplete. The second call runs through and reaches 29.
    await show('wellLidMaintain')
    expect([page.mode, page.showsModule()]).toEqual([0, false])
    page.isHere = true
    await page.showModule()
    expect([page.mode, page.showsModule()]).toEqual([29, true])
    // Only the registry changes here. The page still shows the former module, so the two ids
    // differ.
    moduleRegistry.setCurrentModule(entry('earthRisk'))
    expect(page.showsModule()).toBe(false)
  })

  it('shows the standard library when the page was loaded anew', async () => {
    moduleRegistry.setCurrentModule(undefined as never)
    await page.showModule()
    expect(page).toMatchObject({ currentModuleId: 'gwdt', mapTitle: '管网标准库' })
  })
})
