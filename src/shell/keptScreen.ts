import { computed, defineComponent, h, inject, provide, watch, type Component } from 'vue'
import {
  matchedRouteKey,
  routerViewLocationKey,
  type RouteLocationNormalizedLoaded,
  type RouteRecordNormalized,
} from 'vue-router'

const surroundings = new WeakMap<RouteRecordNormalized, Component>()

/**
 * What stands around a screen that stays alive: the same for every visit, and named by the screen's
 * address, so that kept screens can be told apart.
 */
export function keptScreen(record: RouteRecordNormalized): Component {
  const known = surroundings.get(record)
  if (known) return known
  const made = surround(record)
  surroundings.set(record, made)
  return made
}

const surround = (record: RouteRecordNormalized) =>
  defineComponent({
    name: record.path,
    setup(_, { slots }) {
      // Hidden, it goes on seeing the route it was left on. With the present one, a place for inner
      // screens would build those of whatever screen is shown meanwhile.
      const present = inject(routerViewLocationKey)!
      const route = computed<RouteLocationNormalizedLoaded>((before) =>
        before && !present.value.matched.includes(record) ? before : present.value,
      )
      provide(routerViewLocationKey, route)
      provide(
        matchedRouteKey,
        computed(() => record),
      )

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
