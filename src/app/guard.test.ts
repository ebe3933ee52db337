import { createMemoryHistory, createRouter, type Router } from 'vue-router'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { setToken } from '@/net/serviceUrl'
import { eventBus } from '@/shell/eventBus'
import { guardRoutes } from './guard'
import { closeOnBack, goBack, installNavigation, openScreen } from '@/shell/navigation'
import { admitted } from '@/shell/session'

let router: Router
let questions = 0
eventBus.on('backEnd', () => questions++)

const place = () => router.currentRoute.value.fullPath

async function back() {
  goBack()
  await new Promise((done) => setTimeout(done))
  return place()
}

function signIn() {
  setToken('token')
  admitted.value = true
}

beforeEach(async () => {
  const history = createMemoryHistory()
  history.replace('/appLogin')
  const routes = ['appLogin', 'appHome', 'appIndex'].map((name) => ({ name, path: `/${name}`, component: {} }))
  router = createRouter({ history, routes })
  guardRoutes(router)
  installNavigation(router)
  await router.push('/appLogin')
  questions = 0
})
afterEach(() => {
  setToken('')
  admitted.value = false
})

it('asks nothing while the app starts', () => {
  expect([place(), questions]).toEqual(['/appLogin', 0])
})

describe('the home', () => {
  it.each([
    { name: 'nobody signed in', token: '', passed: true },
    { name: 'the device is still being checked', token: 'token', passed: false },
  ])('stays closed while $name', async ({ token, passed }) => {
    setToken(token)
    admitted.value = passed
    expect(await openScreen('appHome')).toBe(false)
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
    await openScreen('appLogin', { query: { mode: 'reLogin' } })
    expect([place(), questions]).toEqual(['/appLogin?mode=reLogin', 0])

    // The screens of the session before lie behind, and stay there.
    setToken('')
    expect([await back(), questions]).toEqual(['/appLogin?mode=reLogin', 1])

    signIn()
    await openScreen('appHome')
    expect([await back(), questions]).toEqual(['/appLogin?mode=reLogin', 2])
  })

  it('first closes what lies over the screen, the last one first', async () => {
    const closed: string[] = []
    const cover = (name: string) => {
      const release = closeOnBack(() => {
        closed.push(name)
        release()
      })
    }
    cover('list')
    cover('picture')
    expect([await back(), await back(), closed]).toEqual(['/appIndex', '/appIndex', ['picture', 'list']])
    expect(await back()).toBe('/appHome')
  })

  it('leaves standing what does not let itself be closed, but a screen can be opened under it', async () => {
    const release = closeOnBack(() => {})
    expect([await back(), await back()]).toEqual(['/appIndex', '/appIndex'])
    expect(await openScreen('appHome')).toBe(true)
    release()
  })
})

it('keeps the screen when an address names none', async () => {
  signIn()
  await openScreen('appHome')
  await router.push('/')
  expect(place()).toBe('/appHome')
})
