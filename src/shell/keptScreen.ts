import {
  computed,
  defineComponent,
  h,
  inject,
  provide,
  shallowRef,
  watch,
  type Component,
  type InjectionKey,
} from 'vue'
import {
  matchedRouteKey,
  routerViewLocationKey,
  type RouteLocationNormalized,
  type RouteLocationNormalizedLoaded,
  type RouteRecordNormalized,
} from 'vue-router'

/**
 * A screen has one instance, which is named by its address. Only who is led away from his work, and to the same screen
 * again, gets another one there: its name also bears the number of that opening.
 */
export const instanceKey: InjectionKey<string> = Symbol('instance')
const extraInstances = new WeakMap<RouteLocationNormalized, string>()

/** Gives the screen of this route an instance of its own. */
export const addInstance = (route: RouteLocationNormalized, opening: string) =>
  void extraInstances.set(route, `${route.matched.at(-1)!.path}#${opening}`)

/** The extra instance that a route shows, if it has one. */
export const extraInstanceOf = (route: RouteLocationNormalized) => extraInstances.get(route)

/** The instance of a screen, or of one around it, that a route shows. */
export function instanceIn(route: RouteLocationNormalized, record: RouteRecordNormalized): string | undefined {
  if (!route.matched.includes(record)) return undefined
  return (record === route.matched.at(-1) && extraInstanceOf(route)) || record.path
}

/** Extra instances that the user has just stepped back from: they end. */
export const endedInstances = shallowRef<string[]>([])

const surroundings = new WeakMap<RouteRecordNormalized, Map<string, Component>>()

/** What stands around a screen that stays alive: the same for every visit, and named like the instance. */
export function keptScreen(route: RouteLocationNormalized, depth: number): Component {
  const record = route.matched[depth]!
  const instance = instanceIn(route, record)!
  const ofScreen = surroundings.get(record) ?? new Map<string, Component>()
  surroundings.set(record, ofScreen)
  const known = ofScreen.get(instance) ?? surround(record, instance)
  ofScreen.set(instance, known)
  return known
}

const surround = (record: RouteRecordNormalized, instance: string) =>
  defineComponent({
    name: instance,
    setup(_, { slots }) {
      // Hidden, it goes on seeing the route it was left on. With the present one, a place for inner
      // screens would build those of whatever screen is shown meanwhile.
      const present = inject(routerViewLocationKey)!
      const route = computed<RouteLocationNormalizedLoaded>((before) =>
        before && instanceIn(present.value, record) !== instance ? before : present.value,
      )
      provide(routerViewLocationKey, route)
      provide(
        matchedRouteKey,
        computed(() => record),
      )
      provide(instanceKey, instance)

      const scrolled = keepScrolling(route)
      return () => h('div', { style: 'display: contents', onScrollCapture: scrolled }, slots.default?.())
    },
  })

/** What is taken off the page loses its scroll positions. They are back before the screen is told that it is shown. */
function keepScrolling(route: { value: unknown }) {
  const positions = new Map<Element, { top: number; left: number }>()
  watch(
    route,
    () => {
      for (const [element, { top, left }] of positions) {
        if (element.isConnected) Object.assign(element, { scrollTop: top, scrollLeft: left })
        else positions.delete(element)
      }
    },
    { flush: 'post' },
  )
  return ({ target }: Event) => {
    if (target instanceof Element) positions.set(target, { top: target.scrollTop, left: target.scrollLeft })
  }
}
