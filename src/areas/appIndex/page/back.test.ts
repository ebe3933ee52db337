import { afterEach, expect, it, vi } from 'vitest'
import { eventBus } from '@/shell/eventBus'
import { backTo, stepBack as leaveScreen } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import { pageWithMap, putPanel } from './pageForTests'

// Vitest hoists this above the imports, so `back.ts` gets the mocked functions too.
vi.mock('@/shell/navigation')
// Forgets the calls of earlier tests, or `not.toHaveBeenCalled` below would count them as well.
afterEach(() => void vi.clearAllMocks())

/** A page on which every panel that can step back is there, and lists the steps taken. */
function stepBack(state: Partial<MapPage>) {
  const steps: string[] = []
  const page = pageWithMap(state)
  for (const name of ['concernManage', 'clearDredge', 'regulatoryLedger'] as const) {
    putPanel(page, name, { goBack: () => void steps.push(name) })
  }
  // Set anew on each call, so that the steps land in the list of this call.
  vi.mocked(leaveScreen).mockImplementation(() => void steps.push('leaves'))
  vi.mocked(backTo).mockImplementation((name) => void steps.push(name))
  page.stepBack()
  return { page, steps }
}

// The mode alone does not decide: 24 steps back inside the ledger for `unitJudge` but leaves for
// `cleanPipe`. The lists are compared whole, so `appHome` alone also says that the ordinary
// leaving did not follow.
it.each<{ state: Partial<MapPage>; steps: string[] }>([
  { state: { mode: 0 }, steps: ['leaves'] },
  { state: { mode: 22, concernManage: { pageType: 'detail' } }, steps: ['concernManage'] },
  { state: { mode: 22, concernManage: { pageType: 'list' } }, steps: ['leaves'] },
  { state: { mode: 23, currentModuleId: 'clearDredge' }, steps: ['clearDredge'] },
  { state: { mode: 24, currentModuleId: 'unitJudge' }, steps: ['regulatoryLedger'] },
  { state: { mode: 24, currentModuleId: 'cleanPipe' }, steps: ['leaves'] },
  { state: { mode: 25, currentModuleId: 'unitJudge' }, steps: ['appHome'] },
  { state: { mode: 25, currentModuleId: 'earthRisk' }, steps: ['leaves'] },
])('back in mode $state.mode of $state.currentModuleId: $steps', ({ state, steps }) => {
  expect(stepBack(state).steps).toEqual(steps)
})

it('closes a note before it leaves, and a new one asks again where it belongs', () => {
  const page = pageWithMap({ mode: 11 })
  const detail = putPanel(page, 'markDetail', { markDetailVisible: true })
  page.stepBack()
  expect(detail.markDetailVisible).toBe(false)
  expect(page.showMark).toBe(true)
  expect(leaveScreen).not.toHaveBeenCalled()
})

it('takes its panel along when it leaves a module that is one panel', () => {
  // The mode's own `leave` ends the mode and hides the panel, and the screen is still left after
  // it.
  const { page, steps } = stepBack({ mode: 28, isShowSiteSupervision: true })
  expect(steps).toEqual(['leaves'])
  expect(page).toMatchObject({ mode: 0, isShowSiteSupervision: false })
})

it('tells the panels that the record of a change was left', () => {
  const left = vi.fn()
  const stop = eventBus.on('close-pipe-log', left)
  stepBack({ handedOver: { type: 'gwwt' } })
  expect(left).not.toHaveBeenCalled()
  // Only this type of record sends the event. The other one goes first, as the calls add up within
  // a test.
  stepBack({ handedOver: { type: 'yxtrz' } })
  expect(left).toHaveBeenCalledOnce()
  stop()
})
