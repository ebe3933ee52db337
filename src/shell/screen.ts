import type { Component } from 'vue'
import type { RouteMeta, RouteRecordRaw } from 'vue-router'
import { loadCode } from './loadCode'

declare module 'vue-router' {
  interface RouteMeta {
    title?: string
  }
}

/**
 * Every screen by its name, with what it is opened with. An area declares its own in its `routes.ts`:
 *
 *     declare module '@/shell/screen' {
 *       interface Screens {
 *         riskLedger: TakesNothing
 *         riskDetail: { query: { id: number } }
 *       }
 *     }
 *
 * `query` stands in the address and is there again when the user comes back; `params` travel in memory, once.
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- the areas fill it
export interface Screens {}
export type ScreenName = keyof Screens

export interface TakesNothing {
  query?: Record<string, never>
  params?: Record<string, never>
}

type Load = () => Promise<Component | { default: Component }>

/** One entry of the route table: the form that every area writes its screens in. */
export interface ScreenRecord {
  /** Without it the entry is reached only through the screens inside it. */
  name?: string
  path: string
  component: Load
  meta: RouteMeta
  children?: RouteRecordRaw[]
}

/** Shows the screens inside it and nothing of its own. */
export const bareFrame: Load = () => import('./BareFrame.vue')

/** A screen at "/" and its name. */
export const screen = (name: ScreenName, title: string, load: Load): ScreenRecord & { name: string } => ({
  name,
  path: `/${name}`,
  component: () => loadCode(load),
  meta: { title },
})

/** Moves a screen to another address than "/" and its name. */
export const at = <T extends ScreenRecord>(path: string, record: T): T => ({ ...record, path })

/** Puts screens into another one, which shows them in its own router view. Their addresses continue its own. */
export const within = <T extends ScreenRecord>(outer: T, screens: ScreenRecord[]): T => ({
  ...outer,
  children: screens.map((inner) => at(inner.path.replace(/^\//, ''), inner)) as RouteRecordRaw[],
})
