import {
  getCurrentInstance,
  inject,
  onActivated,
  onDeactivated,
  provide,
  shallowReactive,
  shallowRef,
  watch,
  type InjectionKey,
} from 'vue'
import type { Handle, TapEvent } from './contract'
import type { MapObjects } from './mapStore'

/** Answers false to pass the tap on. */
export type TapTaker = (tap: TapEvent) => unknown

/** What a map page shares with everything inside it. */
export interface MapHost {
  /** The page sets it once the map is open. */
  map?: MapObjects
  /** Where bottom panels go. `MapDock.vue` sets it. */
  dock?: HTMLElement
  /** Of `useTap`, the most recent first. */
  readonly takers: TapTaker[]
  /** False while the whole page is kept alive behind another screen. */
  readonly isShown: () => boolean
}

const key: InjectionKey<MapHost> = Symbol('mapHost')

/** A page's own `inject` does not see what it provides, yet it may use the composables too. */
const ownHosts = new WeakMap<object, MapHost>()

/** Makes the calling component a map page: it and its descendants can use the map's composables. */
export function provideMap(): MapHost {
  const onScreen = useOnScreen()
  const host = shallowReactive<MapHost>({ takers: [], isShown: () => onScreen.value })
  provide(key, host)
  ownHosts.set(getCurrentInstance()!, host)
  watch(
    () => host.map,
    (map) =>
      map?.baseView.on('click', (tap) => {
        if ([...host.takers].some((take) => take(tap) !== false)) tap.stopPropagation()
      }),
    { flush: 'sync' },
  )
  return host
}

export function useMapHost(): MapHost {
  const host = ownHosts.get(getCurrentInstance()!) ?? inject(key)
  if (!host) throw new Error('Not on a map page')
  return host
}

/** False while the component is kept alive behind another screen. */
export function useOnScreen() {
  const onScreen = shallowRef(true)
  if (getCurrentInstance()) {
    // A kept screen goes on rendering, so a component can be built while it is hidden.
    for (let at = getCurrentInstance(); at; at = at.parent) if (at.isDeactivated) onScreen.value = false
    onActivated(() => {
      if (!onScreen.value) holdTurns()
      onScreen.value = true
    })
    onDeactivated(() => (onScreen.value = false))
  }
  return onScreen
}

let turns = 0
/** What waits for its turn while a screen comes back. */
let waiting: { turn: number; begin: () => void }[] | undefined

/**
 * Components come back to the screen in no good order, and what opens with them would be there before them. Their
 * layers and taps begin again in the one that they had, and the new ones last.
 */
function holdTurns() {
  if (waiting) return
  waiting = []
  queueMicrotask(() => {
    const all = waiting!.sort((one, other) => one.turn - other.turn)
    waiting = undefined
    for (const each of all) each.begin()
  })
}

/**
 * Runs `start` whenever the map is open, the component is on screen and `when` holds. The handles that it returns
 * are removed as soon as one of the three ends.
 */
export function useMap(start: (map: MapObjects) => Handle | Handle[] | void, when: () => unknown = () => true) {
  const host = useMapHost()
  const onScreen = useOnScreen()
  /** Later ones lie on top and get the taps first. It is kept while the user looks at something else. */
  let turn: number | undefined
  watch(
    [() => (when() ? host.map : undefined), onScreen] as const,
    ([map, isShown], _, onCleanup) => {
      if (!map) turn = undefined
      if (!map || !isShown) return
      turn ??= ++turns
      let handles: Handle[] = []
      let isOver = false
      const begin = () => {
        if (!isOver) handles = [start(map) ?? []].flat()
      }
      if (waiting) waiting.push({ turn, begin })
      else begin()
      onCleanup(() => {
        isOver = true
        for (const handle of handles) handle.remove()
      })
    },
    { immediate: true },
  )
}
