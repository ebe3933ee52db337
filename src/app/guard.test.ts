/*
 * Runs the guard against the browser's real hash history, because its answers depend on whether
 * the address has already moved when it is asked. Before each test a new router gets the guard and
 * the navigation and goes to the sign-in. The tests open screens or step back, then compare the
 * place with the number of questions. Token, `admitted` and history are shared by the whole file,
 * so the clean-up resets the first two and detaches the router from the third.
 */
import { createWebHashHistory, createRouter, type Router } from 'vue-router'
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { setToken } from '@/net/serviceUrl'
import { eventBus } from '@/shell/eventBus'
import { guardRoutes } from './guard'
import { watchHistory, type Layer } from '@/shell/back'
import { closeOnBack, goBack, installNavigation, openScreen, stepBack } from '@/shell/navigation'
import { admitted } from '@/shell/session'

let router: Router
let questions = 0
// Nothing answers the question here; the tests only count how often it is asked.
eventBus.on('backEnd', () => questions++)

const place = () => router.currentRoute.value.fullPath

/**
 * `history.go` takes effect later, so a check right after it would still see the old place.
 */
const settled = () => new Promise((done) => setTimeout(done))

/** Presses the phone's back key. */
async function back(entries = 1) {
  history.go(-entries)
  await settled()
  return place()
}

/**
 * The guard opens the home only when both are set.
 */
function signIn() {
  setToken('token')
  admitted.value = true
}

beforeAll(watchHistory)
beforeEach(async () => {
  const routes = ['appLogin', 'appHome', 'appIndex'].map((name) => ({ name, path: `/${name}`, component: {} }))
  router = createRouter({ history: createWebHashHistory(), routes })
  guardRoutes(router)
  installNavigation(router)
  await router.push('/appLogin')
  questions = 0
})
afterEach(async () => {
  // Else the sign-in of this test would still hold the back key in the next.
  signIn()
  await openScreen('appHome')
  setToken('')
  admitted.value = false
  // Takes the listeners off, or this router would go on answering the back key beside the next
  // one.
  router.options.history.destroy()
})

it('asks nothing while the app starts', () => {
  expect([place(), questions]).toEqual(['/appLogin', 0])
})

describe('the home', () => {
  // Each row withholds one of the two conditions: first the token, then the admission.
  it.each([
    { name: 'nobody signed in', token: '', passed: true },
    { name: 'the device is still being checked', token: 'token', passed: false },
  ])('stays closed while $name', async ({ token, passed }) => {
    setToken(token)
    admitted.value = passed
    expect(await openScreen('appHome')).toBe(false)
    // The refused step counts as one question, since the guard takes it for a wish to leave.
    expect([place(), questions]).toEqual(['/appLogin', 1])
  })

  it('opens after the check, and no other screen does from the sign-in', async () => {
    signIn()
    expect(await openScreen('appIndex')).toBe(false)
    expect([place(), questions]).toEqual(['/appLogin', 1])
    expect(await openScreen('appHome')).toBe(true)
    expect([place(), questions]).toEqual(['/appHome', 1])
  })
})

describe('the back key', () => {
  // Puts sign-in, home and index behind one another: one step back leads to the home, two to the
  // sign-in.
  beforeEach(async () => {
    signIn()
    await openScreen('appHome')
    await openScreen('appIndex')
  })

  it('steps back through the screens and asks at the sign-in', async () => {
    expect([await back(), questions]).toEqual(['/appHome', 0])
    expect([await back(), questions]).toEqual(['/appLogin', 1])
  })

  it('does not ask when the ended session leads to the sign-in, and does when it comes there later', async () => {
    // The app navigates before the address moves. By that the guard tells this from a step back
    // and lets it pass without a question.
    await openScreen('appLogin', { query: { mode: 'reLogin' } })
    expect([place(), questions]).toEqual(['/appLogin?mode=reLogin', 0])

    // The screens of the session before lie behind, and stay there.
    setToken('')
    expect([await back(), questions]).toEqual(['/appLogin?mode=reLogin', 1])

    signIn()
    await openScreen('appHome')
    // Now the address already names the sign-in when the guard is asked, so the same query no
    // longer spares the question.
    expect([await back(), questions]).toEqual(['/appLogin?mode=reLogin', 2])
  })

  it('first closes what lies over the screen, the last one first', async () => {
    const closed: string[] = []
    const cover = (name: string, layer?: Layer) => {
      // Notes its name when the back key closes it, then lets go; without `release` it would catch
      // the next press too.
      const release = closeOnBack(() => {
        closed.push(name)
        release()
      }, layer)
    }
    // The higher number closes first: `message` at 2000, then `file` at 200, then the two without
    // a layer. Between those the later one goes first, so `panel` comes before `list`.
    document.documentElement.style.cssText = '--layer-viewer: 200; --layer-push: 2000'
    cover('list')
    cover('message', 'push')
    cover('file', 'viewer')
    cover('panel')
    for (let press = 0; press < 4; press++) expect(await back()).toBe('/appIndex')
    expect(closed).toEqual(['message', 'file', 'panel', 'list'])
    expect(await back()).toBe('/appHome')
  })

  it('gets no further than one screen when another has opened under it', async () => {
    // The browser has counted from the home, and the map has been opened before it came to step.
    expect([await back(2), questions]).toEqual(['/appHome', 0])
  })

  it('leaves standing what does not let itself be closed, but a screen can be opened under it', async () => {
    // The callback does not release, so both presses end here, while opening a screen passes.
    const release = closeOnBack(() => {})
    expect([await back(), await back()]).toEqual(['/appIndex', '/appIndex'])
    expect(await openScreen('appHome')).toBe(true)
    release()
  })

  it('stops the user, and not the app, at what lies over the screen', async () => {
    const close = vi.fn()
    const release = closeOnBack(close)
    // `stepBack` is stopped like the key and calls `close` once. `goBack` below passes the cover,
    // so the count stays at 1.
    stepBack()
    await settled()
    expect([place(), close.mock.calls.length]).toEqual(['/appIndex', 1])
    goBack()
    await settled()
    expect([place(), close.mock.calls.length]).toEqual(['/appHome', 1])
    // The way stays open for that one step.
    expect([await back(), close.mock.calls.length]).toEqual(['/appHome', 2])
    release()
  })
})

it('keeps the screen when an address names none', async () => {
  signIn()
  await openScreen('appHome')
  // `/` matches no record. The test starts from the home because at the sign-in the guard would
  // refuse earlier, with a question.
  await router.push('/')
  expect(place()).toBe('/appHome')
})
