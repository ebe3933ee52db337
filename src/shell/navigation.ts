import { inject, onActivated, onBeforeUnmount, onDeactivated, onMounted, shallowRef, unref, watch } from 'vue'
import {
  matchedRouteKey,
  type LocationQuery,
  type RouteLocationNormalized,
  type RouteRecordNormalized,
  type Router,
} from 'vue-router'

/** Texts, numbers, true and false, and whole records. */
export type ScreenQuery = Record<string, unknown>

/** What a screen is told each time it is shown. */
export interface Visit {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each screen knows what its callers send
  query: Record<string, any>
  /** Handed over in memory with this one opening; empty when the user comes back. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  params: Record<string, any>
  /** Name of the screen that the user came from. */
  from?: string
}

interface Arrival extends Visit {
  screen?: RouteRecordNormalized
}

let router: Router
const arrival = shallowRef<Arrival>({ query: {}, params: {} })
const travelling = new Map<number, Record<string, unknown>>()
let openings = 0

const looksLikeJson = /^(?:[[{"]|true$|false$)/

/** Records travel as JSON text. A text that could be taken for one is quoted, so that it stays a text. */
export function writeQuery(query: ScreenQuery): Record<string, string> {
  const written: Record<string, string> = {}
  for (const [name, value] of Object.entries(query)) {
    if (value === undefined || value === null) continue
    const plain = typeof value === 'number' || (typeof value === 'string' && !looksLikeJson.test(value))
    written[name] = plain ? String(value) : JSON.stringify(value)
  }
  return written
}

export function readQuery(query: LocationQuery): Record<string, unknown> {
  const read = (text: string) => {
    if (!looksLikeJson.test(text)) return text
    try {
      return JSON.parse(text) as unknown
    } catch {
      return text
    }
  }
  return Object.fromEntries(Object.entries(query).map(([name, value]) => [name, read(String(value ?? ''))]))
}

const leaf = (route: RouteLocationNormalized) => route.matched.at(-1)

export function installNavigation(installed: Router) {
  router = installed
  router.afterEach((to, from, failure) => {
    if (failure) return
    const opening = Number(router.options.history.state.opening)
    arrival.value = {
      query: readQuery(to.query),
      params: travelling.get(opening) ?? {},
      from: from.name?.toString(),
      screen: leaf(to),
    }
    travelling.delete(opening)
  })
}

interface Luggage {
  query?: ScreenQuery
  params?: Record<string, unknown>
}

async function go(name: string, { query = {}, params }: Luggage, replace: boolean): Promise<boolean> {
  const opening = ++openings
  if (params) travelling.set(opening, params)
  try {
    const failure = await router.push({ name, query: writeQuery(query), replace, state: { opening } })
    return !failure
  } catch (error) {
    console.error(`[失败]打开页面${name}`, error)
    return false
  } finally {
    travelling.delete(opening)
  }
}

/** Opens a screen by its name. Answers whether it got there. */
export const openScreen = (name: string, luggage: Luggage = {}) => go(name, luggage, false)

/** As `openScreen`, but stepping back does not return to the present screen. */
export const replaceScreen = (name: string, luggage: Luggage = {}) => go(name, luggage, true)

export const goBack = (steps = 1) => router.go(-steps)

/** Whether a menu entry's code is the name of a screen. Screens inside other screens don't count. */
export const hasScreen = (name: string) => router.options.routes.some((route) => route.name === name)

/**
 * Tells a screen that it is shown and that it is left. Screens are kept alive: what has to be fresh is
 * asked for in `entered`, which also runs when the shown screen is opened again with another query.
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
  onMounted(enter)
  onActivated(() => {
    if (!shown) enter()
  })
  onDeactivated(leave)
  onBeforeUnmount(leave)
  watch(arrival, (now, before) => {
    if (shown && now.screen === own && before.screen === own) enter()
  })
}

/** Things that lie over a screen and that the back key closes before it leaves the screen. */
const covers: (() => void)[] = []

export function closeOnBack(close: () => void): () => void {
  covers.push(close)
  return () => {
    const at = covers.lastIndexOf(close)
    if (at >= 0) covers.splice(at, 1)
  }
}

/** Closes what was opened last over the screen. Answers whether there was anything. */
export function closeCover(): boolean {
  const close = covers.pop()
  close?.()
  return Boolean(close)
}
