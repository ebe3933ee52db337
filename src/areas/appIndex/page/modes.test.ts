/*
 * Sends one tap and one `reset` through a page whose tools and panels are recorders, and compares
 * who answered and which mode is left. The table covers the modes, with module and state where
 * these change the outcome. Further tests look at `reset` alone: the order of clearing and
 * continuation, and what happens to callers while the user is still being asked. The map is a
 * stub, so only page state and recorded calls are compared.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { ModuleId } from '@/session/menu'
import type { Mode } from './modeNumbers'
import type { MapPage } from './mapPage'
import { takeTap } from './modes'
import type { PanelRef } from './panels'
import { pageWithMap, putPanel, tapAt } from './pageForTests'

vi.mock('../monitoring/stations')
afterEach(() => vi.restoreAllMocks())

const general = '(without a tool)'

/**
 * A row without `tap` expects the general answer. An empty `tap` expects silence: no tool takes
 * it, and `isChoosing` holds the general answer back.
 */
interface Case {
  mode: Mode
  module?: ModuleId
  state?: Partial<MapPage>
  /** Who answers a tap, in this order. */
  tap?: string[]
  /** The mode after `reset`. */
  after: number
}

const panelsThatTakeTaps = ['concernManage', 'clearDredge', 'regulatoryLedger', 'routerView'] as const
const toolsThatTakeTaps = [
  'queryFacility',
  'queryByCircle',
  'addMapPoint',
  'getPolygonByPoint',
  'showMarkDetail',
] as const

describe('modes', () => {
  // Modes 24 and 25 belong to two modules each, so their rows name one. State can redirect a tap:
  // in mode 10 it goes to `addMapPoint`, but with `isConnectLine` to `queryByCircle`, and both
  // rows end in 0.
  it.each<Case>([
    { mode: 0, after: 0 },
    { mode: 2, after: 2 },
    { mode: 5, after: 5 },
    { mode: 5, state: { isQuery: true }, tap: ['queryFacility'], after: 5 },
    { mode: 7, tap: [], after: 0 },
    { mode: 8, tap: [], after: 0 },
    { mode: 9, tap: [], after: 0 },
    { mode: 10, tap: ['addMapPoint'], after: 0 },
    { mode: 10, state: { isConnectLine: true }, tap: ['queryByCircle'], after: 0 },
    { mode: 11, tap: [], after: 0 },
    { mode: 12, tap: [], after: 2 },
    { mode: 13, tap: ['showMarkDetail'], after: 0 },
    { mode: 14, state: { isQuery: true }, tap: ['queryFacility'], after: 14 },
    { mode: 14, state: { isConnectLine: true }, tap: ['queryByCircle'], after: 14 },
    { mode: 17, tap: [], after: 0 },
    { mode: 18, after: 0 },
    { mode: 19, tap: ['getPolygonByPoint'], after: 19 },
    { mode: 20, tap: [], after: 0 },
    { mode: 21, after: 0 },
    { mode: 22, tap: [], after: 0 },
    { mode: 23, tap: ['clearDredge'], after: 0 },
    { mode: 24, module: 'unitJudge', tap: ['regulatoryLedger'], after: 0 },
    { mode: 24, module: 'unitJudge', state: { isRegulatoryTrace: true }, after: 24 },
    { mode: 24, module: 'cleanPipe', after: 0 },
    { mode: 25, module: 'unitJudge', after: 2 },
    { mode: 25, module: 'unitJudge', state: { isPsClick: true }, tap: [], after: 2 },
    { mode: 25, module: 'earthRisk', after: 0 },
    { mode: 26, after: 0 },
    { mode: 26, state: { isPsClick: true }, tap: ['routerView'], after: 0 },
    { mode: 27, after: 0 },
    { mode: 28, after: 0 },
    { mode: 29, tap: [], after: 0 },
    { mode: 30, after: 0 },
    { mode: 31, after: 0 },
    { mode: 32, after: 0 },
    { mode: 33, after: 0 },
  ])('$mode in $module with $state', async ({ mode, module = 'gwyxt', state, tap = [general], after }) => {
    const page = pageWithMap({ ...state, mode, currentModuleId: module })
    const takers: string[] = []
    // Replaces the page's own methods, so a name is noted only when the tap comes through the page
    // object.
    for (const name of toolsThatTakeTaps) Object.assign(page, { [name]: () => void takers.push(name) })
    for (const name of panelsThatTakeTaps) putPanel(page, name, { pointClick: () => void takers.push(name) })
    // Writes the mode itself, as 2, which is what the `unitJudge` rows of mode 25 expect after
    // `reset`.
    putPanel(page, 'unitList', { cancle: () => void (page.mode = 2) })

    takeTap(page, tapAt(42795, 30184), () => takers.push(general))
    expect(takers).toEqual(tap)

    // No continuation is passed and `reset` assigns no mode of its own, so `after` is what the
    // ending tool leaves.
    expect(await page.reset()).toBe(true)
    expect(page.mode).toBe(after)
  })

  // Same start as the table's mode 5 row with `isQuery`, which stays at 5. With `keepDetail` the
  // mode goes from 5 to 0 and the panel is not told to close.
  it('keeps the list of facilities open when asked to, and is idle then', async () => {
    const page = pageWithMap({ mode: 5, isQuery: true })
    const detail = putPanel(page, 'facilityDetail', { closeFacilityDetail: vi.fn() })
    await page.reset(undefined, true)
    expect([page.mode, page.isQuery]).toEqual([0, false])
    expect(detail.closeFacilityDetail).not.toHaveBeenCalled()
  })

  it.each<{ mode: Mode; panel: PanelRef; member: string }>([
    { mode: 17, panel: 'pipeTrace', member: 'reset' },
    { mode: 18, panel: 'facilityLog', member: 'reset' },
  ])('$mode ends the panel $panel', async ({ mode, panel, member }) => {
    const page = pageWithMap({ mode })
    const end = vi.fn()
    putPanel(page, panel, { [member]: end })
    await page.reset()
    expect(end).toHaveBeenCalledOnce()
  })
})

describe('reset', () => {
  it('clears the map before the next tool begins, and gives the module its title back', () => {
    const page = pageWithMap({ mode: 11, currentModuleId: 'earthRisk', mapTitle: '新增标注', isConnectLine: true })
    // The expectation runs inside the continuation. Were that called before the layer is cleared,
    // it would count 0 calls and throw.
    const marked = vi.fn(() => expect(page.positionLayer.removeAll).toHaveBeenCalledOnce())
    void page.reset(marked)
    // At once, so that two tools tapped in a row follow each other.
    expect(marked).toHaveBeenCalledOnce()
    expect([page.mapTitle, page.isConnectLine]).toEqual(['地陷风险专题', false])
  })

  it.each([true, false])('waits for what becomes of picked pipes, and goes on: %s', async (leaves) => {
    const page = pageWithMap({ mode: 8 })
    let answer!: (leaves: boolean) => void
    // `answer` exists only once `close` has been called, which the first `reset` does
    // synchronously.
    const close = vi.fn(() => new Promise<boolean>((done) => (answer = done)))
    putPanel(page, 'facilityReceive', { close })

    const [first, second] = [vi.fn(() => void (page.mode = 5)), vi.fn()]
    // The second call finds the question open and waits for the same answer. On true, the first
    // continuation sets mode 5, then the second `reset` ends that mode and runs its own. On false
    // neither runs and mode 8 stays.
    const ends = [page.reset(first), page.reset(second)]
    expect(first).not.toHaveBeenCalled()
    answer(leaves)
    expect(await Promise.all(ends)).toEqual([leaves, leaves])
    expect(close).toHaveBeenCalledOnce()
    expect([first, second].map((next) => next.mock.calls.length)).toEqual(leaves ? [1, 1] : [0, 0])
    expect(page.mode).toBe(leaves ? 5 : 8)
  })
})
