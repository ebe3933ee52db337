/*
 * Runs the navigation with a hash history and made-up screens, and compares what these were told
 * and how often they were built with what is expected. `start` brings up an app at an address; the
 * tests then open screens and step back, while the screens write into variables that are emptied
 * before each test. An opening can be awaited, but a step back needs `settle` after it before
 * anything is checked. The navigation keeps its router in a module variable, so one app has to be
 * gone before the next one starts.
 */
import { createApp, defineComponent, h, nextTick, onUnmounted, type App } from 'vue'
import { createWebHashHistory, createRouter, type Router } from 'vue-router'
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import KeptScreens from './KeptScreens.vue'
import { watchHistory } from './back'
import * as navigation from './navigation'
import { goBack, installNavigation, useScreen, type Visit } from './navigation'
import { at, screen, within, type ScreenName, type ScreenRecord } from './screen'
import { admitted, changeUser } from './session'
import { upcoming, watchLoading } from './upcoming'

/** The screens of this test are none of the app's. */
type Open = (name: string, options?: object) => Promise<boolean>
const openScreen = navigation.openScreen as Open
const replaceScreen = navigation.replaceScreen as Open

/** What the screens were told, in the order they heard it, and how often each was built. */
let told: string[]
let built: Record<string, number>
let ended: number
let visits: Record<string, Visit[]>
let router: Router
let app: App

/**
 * The setup runs once for each instance, so `built` counts instances and not visits. `ended`
 * counts the unmounted ones under whatever name.
 */
const plain = (name: string, inside = () => h('p', name)) =>
  defineComponent(() => {
    built[name] = (built[name] ?? 0) + 1
    onUnmounted(() => ended++)
    useScreen({
      entered(visit) {
        told.push(`${name} entered`)
        ;(visits[name] ??= []).push(visit)
      },
      left: () => void told.push(`${name} left`),
    })
    return inside
  })

const made = (name: string, inside?: () => ReturnType<typeof h>) =>
  screen(name as ScreenName, name, async () => plain(name, inside))

const last = (name: string) => visits[name]!.at(-1)!
/**
 * Empties the list while answering it, so that each check sees only what came since the one
 * before.
 */
const news = () => told.splice(0)

/**
 * The timer gives the browser a turn to report a step back; the tick after it lets Vue render what
 * follows.
 */
const settle = async () => {
  await new Promise((done) => setTimeout(done))
  await nextTick()
}

async function start(routes: ScreenRecord[], address = '/home') {
  // The history reads the address when it is created, so the address has to stand there first.
  location.hash = address
  const history = createWebHashHistory()
  router = createRouter({ history, routes: routes as [] })
  watchLoading(router)
  // Has to come before the first push, or the first screen would be mounted without an arrival of
  // its own.
  installNavigation(router)
  app = createApp(KeptScreens).use(router)
  await router.push(address)
  app.mount(document.createElement('div'))
  await settle()
  // Drops what the first screen heard, so that a test's list begins with its own first step.
  news()
}

beforeAll(watchHistory)
beforeEach(() => {
  told = []
  built = {}
  ended = 0
  visits = {}
})
afterEach(() => {
  app.unmount()
  // Otherwise the old router would go on listening to the browser and answer the next test's steps
  // back.
  router.options.history.destroy()
})

describe('what a screen is sent', () => {
  // Strings that look like numbers or JSON have to stay strings, '0012' has to keep its zeros, and
  // `&`, `#` and `+` have a meaning of their own in an address.
  const sent = {
    order: { id: 7, photos: ['a&b#c+d', '井盖'], note: null },
    rows: [1, 2],
    text: '中山路 1+1',
    json: '{"id":7}',
    code: '0012',
    digits: '123',
    count: 3,
    shown: false,
    empty: '',
  }

  it('comes back from the query as it was, also when the page is loaded anew', async () => {
    await start([made('home'), made('detail')])
    await openScreen('detail', { query: { ...sent, unknown: undefined } })
    // `toEqual` takes an undefined field for a missing one, so `unknown` may be left out of the
    // address.
    expect(last('detail').query).toEqual(sent)

    const address = router.currentRoute.value.fullPath
    app.unmount()
    await start([made('home'), made('detail')], address)
    expect(last('detail').query).toEqual(sent)
  })

  it('has its params for one opening only', async () => {
    await start([made('home'), made('list'), made('detail')])
    const params = { reload: true }
    await openScreen('list', { params })
    expect(last('list')).toMatchObject({ params, from: 'home' })

    await openScreen('detail')
    goBack()
    await settle()
    expect(last('list')).toMatchObject({ params: {}, from: 'detail' })
  })

  it('can be told apart from other openings, and known again', async () => {
    await start([made('home'), made('list'), made('detail')])
    await openScreen('list')
    await openScreen('detail')
    await openScreen('list')
    goBack(2)
    await settle()
    // Each opening takes the next number and its history entry keeps it. With n for the first
    // list, the detail gets n + 1 and the second list n + 2; two steps back lead to n again.
    const [first, second, again] = visits.list!.map(({ opening }) => opening)
    expect(second).not.toBe(first)
    expect(again).toBe(first)
  })

  it('belongs to the opening that got there, when two come in quick succession', async () => {
    await start([made('home'), made('list'), made('detail')])
    // None is awaited before the next begins, so the later push cancels the earlier one. Params
    // travel under the number of their opening, which keeps those of the first list away from the
    // third.
    const outcomes = [
      openScreen('list', { params: { taps: 1 } }),
      openScreen('detail', { params: { taps: 2 } }),
      openScreen('list', { params: { taps: 3 } }),
    ]
    expect(await Promise.all(outcomes)).toEqual([false, false, true])
    await settle()
    expect(news()).toEqual(['home left', 'list entered'])
    expect(last('list').params).toEqual({ taps: 3 })
    // One step is enough to reach home, since the two overtaken openings left no entry in the
    // history.
    goBack()
    await settle()
    expect(router.currentRoute.value.name).toBe('home')
  })
})

describe('the life of a screen', () => {
  it('is built once, and told of every visit', async () => {
    await start([made('home'), made('list'), made('detail')])
    await openScreen('list')
    await replaceScreen('detail')
    await openScreen('list')
    await settle()
    expect(news()).toEqual(['home left', 'list entered', 'list left', 'detail entered', 'detail left', 'list entered'])
    // The detail took the place of the first list, so the history holds home, detail, list, and
    // two steps lead home.
    goBack(2)
    await settle()
    expect(news()).toEqual(['list left', 'home entered'])
    expect(built).toEqual({ home: 1, list: 1, detail: 1 })
  })

  it('goes on when the shown screen is opened again', async () => {
    await start([made('home'), made('detail')])
    await openScreen('detail', { query: { id: 1 } })
    await openScreen('detail', { query: { id: 2 } })
    // The address is the same, so the router reports a duplicate and shows nothing new. `go`
    // counts that as having got there and hands over the params itself. No entry is added, and one
    // step back leads to id 1.
    expect(await openScreen('detail', { query: { id: 2 }, params: { reload: true } })).toBe(true)
    await settle()
    expect(visits.detail).toMatchObject([
      { query: { id: 1 }, params: {} },
      { query: { id: 2 }, params: {} },
      { query: { id: 2 }, params: { reload: true } },
    ])
    expect(news()).not.toContain('detail left')

    goBack()
    await settle()
    expect(last('detail').query).toEqual({ id: 1 })
  })

  it('is one life for a page whose inner screens change', async () => {
    const page = within(
      made('map', () => h(KeptScreens)),
      [at('list', made('list')), at('detail', made('detail'))],
    )
    await start([
      made('home'),
      page,
      within(
        made('other', () => h(KeptScreens)),
        [made('inner')],
      ),
    ])
    await openScreen('map')
    await openScreen('list')
    await openScreen('detail')
    goBack()
    await settle()
    expect(news()).toEqual([
      'home left',
      'map entered',
      'list entered',
      'list left',
      'detail entered',
      'detail left',
      'list entered',
    ])

    // Out of sight, the page must not take up the inner screens of others.
    await openScreen('inner')
    await settle()
    // Sorted, because the order in which a page and its inner screen hear of it is left open here.
    expect(news().sort()).toEqual(['inner entered', 'list left', 'map left', 'other entered'])
    goBack()
    await settle()
    expect(news().sort()).toEqual(['inner left', 'list entered', 'map entered', 'other left'])
    expect(built).toEqual({ home: 1, map: 1, list: 1, detail: 1, other: 1, inner: 1 })
  })

  it('waits for whoever is led aside to the same screen, however often', async () => {
    // `go` marks an opening as aside only for an admitted user; without this the form would have a
    // single instance.
    admitted.value = true
    await start([made('home'), made('form'), made('list')])
    await openScreen('form', { query: { id: 1 } })
    const { opening } = last('form')
    for (const looks of [1, 2]) {
      await openScreen('form', { query: { id: 'of a message' }, isAside: true })
      await openScreen('list')
      // On the way from there, too, his own form is not the one that opens.
      await replaceScreen('form', { query: { id: 'from there' } })
      // His own form counts once and each round adds two: the message's and the one opened on the
      // way from there. That makes 3 after the first round and 5 after the second. Stepping back
      // to the message's form builds none, since the trail remembers its instance.
      expect([last('form').query, built.form]).toEqual([{ id: 'from there' }, 1 + 2 * looks])
      goBack()
      await settle()
      expect([last('form').query, built.form]).toEqual([{ id: 'of a message' }, 1 + 2 * looks])

      goBack()
      await settle()
      expect(last('form')).toMatchObject({ query: { id: 1 }, opening })
      expect(news().slice(-2)).toEqual(['form left', 'form entered'])
      // Each step back ends the extra instance it leaves, two in a round, and never his own form.
      expect(ended).toBe(2 * looks)
    }
    await openScreen('list')
    await openScreen('form', { query: { id: 2 } })
    // Back at his own work nothing is aside any more, so this opening uses the form he already
    // had.
    expect(built.form).toBe(5)
  })

  it('ends with the user, but for the sign-in screen', async () => {
    await start([made('appLogin'), made('home')], '/appLogin')
    for (const user of ['first', 'first', 'second']) {
      await changeUser(user)
      await openScreen('home')
      goBack()
      await settle()
    }
    // The second round has the same user and finds the same home; only the change to another user
    // builds a new one.
    expect(built).toEqual({ appLogin: 1, home: 2 })
    // Four in each of three rounds: sign-in left, home entered, home left, sign-in entered.
    expect(news()).toHaveLength(12)
  })
})

describe('a screen whose code is slow to come', () => {
  it('is announced, and given up for another', async () => {
    let arrive = (_: unknown) => {}
    // Hands the promise's resolver to the test, which so decides when the code comes.
    const slow = screen('slow' as ScreenName, '慢', () => new Promise((done) => (arrive = done as typeof arrive)))
    await start([made('home'), made('list'), slow])
    const outcome = openScreen('slow')
    await settle()
    expect(upcoming.value?.title).toBe('慢')
    expect(news()).toEqual([])

    await openScreen('list')
    expect(upcoming.value).toBeUndefined()
    // The code comes after the user has gone elsewhere, and must not pull him away from the list.
    arrive(plain('slow'))
    expect(await outcome).toBe(false)
    expect(router.currentRoute.value.name).toBe('list')
  })

  it('leaves the user where he is when it does not come, and comes at the next try', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue()
    let broken = true
    const fragile = screen('fragile' as ScreenName, '易碎', async () => {
      if (broken) throw new Error('no network')
      return plain('fragile')
    })
    await start([made('home'), fragile])
    // `go` catches the error of the failed load, so the caller gets an answer and no rejection.
    expect(await openScreen('fragile')).toBe(false)
    expect(log).toHaveBeenCalledOnce()
    expect(router.currentRoute.value.name).toBe('home')
    expect(upcoming.value).toBeUndefined()

    // The loader looks at the flag at each call, so success here shows that the failed load was
    // not kept.
    broken = false
    expect(await openScreen('fragile')).toBe(true)
  })
})
