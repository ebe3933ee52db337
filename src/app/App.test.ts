/*
 * Mounts the root component with a router of one route and drives it by events on the shared bus.
 * The tests cover the hold on the back key during the start, the question before closing, and the
 * debug console. Timers are fake, so a test decides how much time has passed. Each app is
 * unmounted after its test, as the bus lives on.
 */
import { createApp, type App as Running } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { closeApp, onBackKey } from '@/plugins/app'
import deployment from '@settings'
import App from './App.vue'
import { shown } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { changeUser } from '@/shell/session'

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be created up there as
 * well.
 */
const openConsole = vi.hoisted(() => vi.fn())
const closeConsole = vi.hoisted(() => vi.fn())
vi.mock('eruda', () => ({ default: { init: openConsole, destroy: closeConsole } }))
vi.mock('@/plugins/app')

const freeBackKey = vi.fn()
let app: Running

beforeEach(() => {
  vi.useFakeTimers()
  // The app gets this function back when it takes the key, and calling it lets the key go.
  vi.mocked(onBackKey).mockReturnValue(freeBackKey)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/', component: { render: () => null } }],
  })
  app = createApp(App).use(router)
  app.mount(document.createElement('div'))
})
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
  vi.clearAllMocks()
})

/**
 * Only announces a sign-in; the account of the session changes through `changeUser`.
 */
const signIn = (userName = 'chenjing') => eventBus.emit('loginSuccess', { userName })

it('holds the back key until somebody has signed in', () => {
  vi.advanceTimersByTime(1000)
  expect(onBackKey).toHaveBeenCalledOnce()
  expect(freeBackKey).not.toHaveBeenCalled()
  signIn()
  expect(freeBackKey).toHaveBeenCalledOnce()
})

it('leaves the back key alone when the sign-in was faster', () => {
  signIn()
  // Well past the second after which the test above finds the key held.
  vi.advanceTimersByTime(5000)
  expect(onBackKey).not.toHaveBeenCalled()
})

it('asks once before the app closes', async () => {
  eventBus.emit('backEnd')
  // The second press meets an open question and must not add another.
  eventBus.emit('backEnd')
  expect(shown.dialogs.map(({ message }) => message)).toEqual(['是否退出app?'])
  shown.dialogs[0]!.answer(false)
  // Advancing by 0 ms lets waiting promises run, so the answer has reached the app before the
  // check.
  await vi.advanceTimersByTimeAsync(0)
  expect(closeApp).not.toHaveBeenCalled()

  eventBus.emit('backEnd')
  shown.dialogs[0]!.answer(true)
  await vi.advanceTimersByTimeAsync(0)
  expect(closeApp).toHaveBeenCalledOnce()
})

it.each([
  { word: 'debug', userName: 'debug_chenjing', opens: 1 },
  { word: 'debug', userName: 'chenjing', opens: 0 },
  { word: '', userName: 'chenjing', opens: 0 },
])('opens the debug console $opens times for $userName and the word "$word"', async ({ word, userName, opens }) => {
  vi.spyOn(deployment, 'debugWord', 'get').mockReturnValue(word)
  signIn(userName)
  // The console arrives by a dynamic import, so counting earlier would miss the call.
  await vi.dynamicImportSettled()
  expect(openConsole).toHaveBeenCalledTimes(opens)
})

it('closes the debug console when another account signs in', async () => {
  vi.spyOn(deployment, 'debugWord', 'get').mockReturnValue('debug')
  await changeUser('debug_chenjing')
  signIn('debug_chenjing')
  await vi.dynamicImportSettled()
  // Leaving the debug account closes the console. The next change finds none open, so one call
  // remains the total.
  await changeUser('chenjing')
  await changeUser('linwei')
  expect(closeConsole).toHaveBeenCalledOnce()
})
