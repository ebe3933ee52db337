import {
  inject,
  onActivated,
  onBeforeUnmount,
  onDeactivated,
  onMounted,
  ref,
  shallowRef,
  unref,
  watch,
  watchEffect,
} from 'vue'
import {
  isNavigationFailure,
  matchedRouteKey,
  NavigationFailureType,
  type RouteLocationNormalized,
  type RouteRecordNormalized,
  type Router,
} from 'vue-router'
import { readQuery, writeQuery, type ScreenQuery } from './screenQuery'

/** What a screen is told each time it is shown. */
export interface Visit {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each screen knows what its callers send
  query: Record<string, any>
  /** Handed over in memory with this one opening; empty when the user comes back. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  params: Record<string, any>
  /** Name of the screen that the user came from. */
  from?: string
  /** Tells this opening of the screen from others: it is the same again when the user comes back to it. */
  opening?: string
}

interface Arrival extends Visit {
  /** The screen itself, not those around it. */
  screen?: RouteRecordNormalized
}

let router: Router
const arrival = shallowRef<Arrival>({ query: {}, params: {} })

/** Params on their way, by the number of the opening that brings them. */
const travelling = new Map<number, Record<string, unknown>>()
/** Entries of the history keep their numbers when the page is loaded anew, so numbers never begin again. */
let openings = Date.now()

const arrive = (to: RouteLocationNormalized, from: RouteLocationNormalized, params: Record<string, unknown> = {}) => {
  // A screen that was opened by its address has no number.
  const opening = String(router.options.history.state.opening ?? to.fullPath)
  arrival.value = {
    query: readQuery(to.query),
    params,
    from: from.name?.toString(),
    opening,
    screen: to.matched.at(-1),
  }
}

export function installNavigation(installed: Router) {
  router = installed
  router.afterEach((to, from, failure) => {
    if (failure) return
    // The caret of a field that is gone has to be placed anew in every frame: in a long list that takes
    // longer than the frame itself.
    getSelection()?.removeAllRanges()
    arrive(to, from, travelling.get(Number(router.options.history.state.opening)))
  })
}

interface Luggage {
  query?: ScreenQuery
  params?: Record<string, unknown>
}

async function go(name: string, { query = {}, params = {} }: Luggage, replace: boolean): Promise<boolean> {
  if (!router.hasRoute(name)) {
    console.error(`[错误]没有页面${name}`)
    return false
  }
  const opening = ++openings
  travelling.set(opening, params)
  try {
    const failure = await router.push({ name, query: writeQuery(query), replace, state: { opening } })
    // The screen is shown already. It is told all the same, for what came along with this opening.
    const there = isNavigationFailure(failure, NavigationFailureType.duplicated)
    if (there) arrive(failure.to, failure.from, params)
    return there || !failure
  } catch {
    // The user knows already: see `watchLoading`.
    return false
  } finally {
    travelling.delete(opening)
  }
}

/** Opens a screen by its name. Answers whether it got there. */
export const openScreen = (name: string, luggage: Luggage = {}) => go(name, luggage, false)

/** As `openScreen`, but stepping back does not return to the present screen. */
export const replaceScreen = (name: string, luggage: Luggage = {}) => go(name, luggage, true)

/** Fulfilled when the browser has taken back the last step of the back key that only closed something. */
let returned = Promise.resolve()

export function goBack(steps = 1) {
  const go = () => router.go(-steps)
  // Whoever closes a question by the back key may leave the screen by that: one step after the other.
  if (router.options.history.location === router.currentRoute.value.fullPath) go()
  else void returned.then(go)
}

/** Whether a menu entry's code is the name of a screen. Screens inside other screens don't count. */
export const hasScreen = (name: string) => router.options.routes.some((route) => route.name === name)

/**
 * Tells a screen that it is shown and that it is left. Screens are kept alive: what has to be fresh is
 * asked for in `entered`, which also runs when the shown screen is opened again. Components inside a
 * screen may use it like the screen itself.
 */
export function useScreen({ entered, left }: { entered?: (visit: Visit) => void; left?: () => void }) {
  const own = unref(inject(matchedRouteKey, undefined))
  let shown = false
  const enter = () => {
    shown = true
    entered?.(arrival.value)
  }
  const leave = () => {
    if (!shown) return
    shown = false
    left?.()
  }
  onMounted(() => {
    // What was waiting for its data can be built when the user has left the screen.
    if (!own || router.currentRoute.value.matched.includes(own)) enter()
  })
  onActivated(() => {
    if (!shown) enter()
  })
  onDeactivated(leave)
  onBeforeUnmount(leave)
  watch(
    arrival,
    (now, before) => {
      if (shown && now.screen === own && before.screen === own) enter()
    },
    { flush: 'post' },
  )
}

/** What lies over the screens and goes before they do, the last one first. */
const covers: (() => void)[] = []

/**
 * For what is open over a screen: the back key calls `close` instead of leaving the screen, until the
 * returned function is called. That has to happen however it closes, and when its screen is left.
 */
export function closeOnBack(close: () => void): () => void {
  const cover = () => close()
  covers.push(cover)
  return () => {
    const at = covers.indexOf(cover)
    if (at >= 0) covers.splice(at, 1)
  }
}

/** `closeOnBack` for what a component opens and closes. A screen that is kept while another shows has no say. */
export function useCloseOnBack(isOpen: () => boolean, close: () => void) {
  const onScreen = ref(true)
  onActivated(() => (onScreen.value = true))
  onDeactivated(() => (onScreen.value = false))
  watchEffect((onCleanup) => {
    if (onScreen.value && isOpen()) onCleanup(closeOnBack(close))
  })
}

/** Closes what was opened last. Answers whether there was anything. */
export function closeCover(): boolean {
  const close = covers.at(-1)
  if (!close) return false
  returned = new Promise((done) => addEventListener('popstate', () => done(), { once: true }))
  close()
  return true
}
