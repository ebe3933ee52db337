import { inject, onActivated, onBeforeUnmount, onDeactivated, onMounted, shallowRef, unref, watch } from 'vue'
import {
  isNavigationFailure,
  loadRouteLocation,
  matchedRouteKey,
  NavigationFailureType,
  type RouteLocationNormalized,
  type RouteRecordNormalized,
  type Router,
} from 'vue-router'
import { atRest, goBack, screenShown } from './back'
import type { ScreenName, Screens } from './screen'
import { addInstance, endedInstances, extraInstanceOf, instanceIn, instanceKey } from './keptScreen'
import { admitted } from './session'
import { announceScreen } from './upcoming'
import { readQuery, writeQuery, type ScreenQuery } from './screenQuery'

/** What a screen has declared. Without a screen's name, as in a shared component, the fields are unknown. */
type Taken<N extends ScreenName, K extends 'query' | 'params'> = [N] extends [never]
  ? Record<string, unknown>
  : K extends keyof Screens[N]
    ? NonNullable<Screens[N][K]>
    : Record<string, never>

/** What `entered` receives each time a screen is shown. */
export interface Visit<N extends ScreenName = never> {
  query: Taken<N, 'query'>
  /** Handed over in memory with this one opening; empty when the user comes back. */
  params: Partial<Taken<N, 'params'>>
  /** Name of the screen that the user came from. */
  from?: ScreenName
  /** Tells this opening of the screen from others: it is the same again when the user comes back to it. */
  opening?: string
}

export { closeOnBack, goBack, stepBack, useCloseOnBack } from './back'

interface Arrival extends Visit {
  /** The screen itself, not those around it. */
  screen?: RouteRecordNormalized
  instance?: string
}

let router: Router
const arrival = shallowRef<Arrival>({ query: {}, params: {} })

/** Params on their way, by the number of the opening that brings them. */
const travelling = new Map<number, Record<string, unknown>>()
/** Entries of the history keep their numbers when the page is loaded anew, so numbers never begin again. */
let openings = Date.now()

/** What the history keeps of an opening. */
interface Entry {
  opening?: number
  /** Opened over something else, or on the way from there: the user will come back to his work. */
  isAside?: boolean
}
const presentEntry = () => router.options.history.state as Entry

const arrive = (to: RouteLocationNormalized, from: RouteLocationNormalized, params: Record<string, unknown> = {}) => {
  // A screen that was opened by its address has no number.
  const opening = String(presentEntry().opening ?? to.fullPath)
  const screen = to.matched.at(-1)
  arrival.value = {
    query: readQuery(to.query),
    params,
    from: from.name as ScreenName | undefined,
    opening,
    screen,
    instance: screen && instanceIn(router.currentRoute.value, screen),
  }
}

/** Changes when another screen is shown. */
export const shownScreen = () => arrival.value.screen

/** Changes with each opening of a screen, and is the same again when the user comes back to one. */
export const shownOpening = () => arrival.value.opening

/** The screens on the way to the present one, by their place in the history. */
const trail = new Map<number, { name: unknown; opening?: number; instance?: string }>()
const presentPlace = () => Number((history.state as { position?: number } | null)?.position ?? 0)

function keepPlace(to: RouteLocationNormalized) {
  const present = presentPlace()
  const { opening, isAside } = presentEntry()
  const known = trail.get(present)
  const isReturn = known !== undefined && known.opening === opening
  if (isReturn ? known.instance : isAside && placeOf(to.name, present) !== undefined) addInstance(to, String(opening))
  const instance = extraInstanceOf(to)
  const ended: string[] = []
  // What lies ahead of the present one is forgotten.
  for (const [place, other] of trail) {
    if (place < present) continue
    trail.delete(place)
    if (other.instance && other.instance !== instance) ended.push(other.instance)
  }
  trail.set(present, { name: to.name, opening, instance })
  endedInstances.value = ended
}

/** Where in the history a screen was shown last before `end`. */
const placeOf = (name: unknown, end = Infinity) =>
  [...trail].filter(([place, other]) => place < end && other.name === name).at(-1)?.[0]

export function installNavigation(installed: Router) {
  router = installed
  router.afterEach((to, from, failure) => {
    if (failure) return
    screenShown()
    keepPlace(to)
    // The caret of a field that is gone has to be placed anew in every frame: in a long list that takes
    // longer than the frame itself.
    getSelection()?.removeAllRanges()
    arrive(to, from, travelling.get(Number(router.options.history.state.opening)))
  })
}

interface NavigationOptions {
  query?: ScreenQuery
  params?: Record<string, unknown>
  /** Shows this title at once, and builds the screen after that. For what takes long to build, such as a map. */
  title?: string
  /**
   * For what pops up over the user's work, such as a message. He finds that as he left it, also when this leads to the
   * screen that he works on: it gets another instance there, until he steps back.
   */
  isAside?: boolean
}

async function go(
  name: string,
  { query = {}, params = {}, title, ...options }: NavigationOptions,
  replace: boolean,
): Promise<boolean> {
  if (!router.hasRoute(name)) {
    console.error(`[错误]没有页面${name}`)
    return false
  }
  const opening = ++openings
  travelling.set(opening, params)
  // Written while the browser stands elsewhere, the new entry would get lost.
  await atRest()
  announceScreen(title)
  // Whoever signs in anew comes back to nothing.
  const isAside = admitted.value && Boolean(options.isAside || presentEntry().isAside)
  try {
    const failure = await router.push({ name, query: writeQuery(query), replace, state: { opening, isAside } })
    // The screen is already shown. Call its `entered` again, so that it gets this opening's params.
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

/** The options may be left out where the screen needs none of them. */
type OptionsOf<N extends ScreenName> = object extends Screens[N] ? [options?: Screens[N]] : [options: Screens[N]]

/** Opens a screen by its name. Answers whether it got there. */
export const openScreen = <N extends ScreenName>(name: N, ...[options]: OptionsOf<N>) =>
  go(name, (options ?? {}) as NavigationOptions, false)

/** As `openScreen`, but stepping back does not return to the present screen. */
export const replaceScreen = <N extends ScreenName>(name: N, ...[options]: OptionsOf<N>) =>
  go(name, (options ?? {}) as NavigationOptions, true)

/** Whether the user would come through such a screen on his way back. */
export const liesBehind = (name: ScreenName) => placeOf(name, presentPlace()) !== undefined

/** Steps back to a screen that the user has come through, however far. Opens it where there was none. */
export function backTo<N extends ScreenName>(name: N, ...options: OptionsOf<N>) {
  const steps = presentPlace() - placeOf(name)!
  return steps > 0 ? goBack(steps) : void openScreen(name, ...options)
}

/** For a target that is known only at run time: a row of a table, or an entry of the server's menu. */
export const openTarget = (name: ScreenName, options: NavigationOptions = {}) => go(name, options, false)

/** Loads a screen's code ahead of its opening. A failure is only told if it comes again then. */
export async function bringScreen(name: ScreenName) {
  if (router.hasRoute(name)) await loadRouteLocation(router.resolve({ name })).catch(() => {})
}

/** Whether a menu entry's code is the name of a screen. Screens inside other screens don't count. */
export const hasScreen = (name: string): name is ScreenName =>
  router.options.routes.some((route) => route.name === name)

/**
 * Tells a screen that it is shown and that it is left. Screens are kept alive: what has to be fresh is
 * asked for in `entered`, which also runs when the shown screen is opened again. Components inside a
 * screen may use it like the screen itself.
 */
export function useScreen<N extends ScreenName = never>({
  entered,
  left,
}: {
  entered?: (visit: Visit<N>) => void
  left?: () => void
}) {
  const own = unref(inject(matchedRouteKey, undefined))
  const instance = inject(instanceKey, own?.path)
  let shown = false
  const enter = () => {
    shown = true
    entered?.(arrival.value as Visit<N>)
  }
  const leave = () => {
    if (!shown) return
    shown = false
    left?.()
  }
  const isPresent = () => !own || instanceIn(router.currentRoute.value, own) === instance
  onMounted(() => {
    // What was waiting for its data can be built when the user has left the screen.
    if (isPresent()) enter()
  })
  onActivated(() => {
    // A kept screen comes back with the inner screen that it was left on, also when another one is opened.
    if (!shown && isPresent()) enter()
  })
  onDeactivated(leave)
  onBeforeUnmount(leave)
  watch(
    arrival,
    (now, before) => {
      if (shown && now.instance === instance && before.instance === instance) enter()
    },
    { flush: 'post' },
  )
}
