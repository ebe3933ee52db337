import type { RouteRecordRaw } from 'vue-router'

type Load = () => Promise<unknown>

const comingSoon: Load = () => import('./ComingSoon.vue')

/**
 * A screen at "/" and its name. Without something to load it is one that is still being built, and
 * shows just that under its title.
 */
export function screen(name: string, title: string, load = comingSoon, path = `/${name}`): RouteRecordRaw {
  return { name, path, component: load as RouteRecordRaw['component'] & Load, meta: { title } }
}
