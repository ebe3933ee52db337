import type { Component } from 'vue'
import type { ModuleId } from '@/session/menu'
import { loadCode } from '@/shell/loadCode'
import type { MapPage } from './mapPage'
import type { Declaration, ModeRow, PanelRef, PanelRow } from './panels'

const own: Declaration = {
  // Every module ticks its layers through it.
  panels: { mapLegend: { load: () => import('@/map/MapLegend.vue'), loadWith: ['map'] } },
  actions: (page) => ({ showMapLegend: () => page.withPanel('mapLegend', (legend) => legend.showMapLegend()) }),
  beforeModule({ panels }) {
    if (panels.mapLegend) panels.mapLegend.mapLegendVisible = false
  },
  buttons: [
    {
      column: 'map',
      order: 80,
      label: '地图',
      icon: 'tuceng',
      run: (page) => page.showMapLegend(),
      shown: (page) => page.isInternalUser,
    },
  ],
}

const found = import.meta.glob<Declaration>(['../*/panels.ts', '!./panels.ts'], { eager: true, import: 'default' })

/** What every folder of the area brings to the page. */
export const declarations = [own, ...Object.values(found)]

export const panelTable = Object.assign({}, ...declarations.map(({ panels }) => panels)) as Record<
  PanelRef,
  PanelRow<PanelRef>
>
export const panelRefs = Object.keys(panelTable) as PanelRef[]

export const panelsOf = (id: ModuleId | 'map' | '') =>
  panelRefs.filter((ref) => id && (panelTable[ref].module === id || panelTable[ref].loadWith?.includes(id)))

const fetched = new WeakMap<PanelRow<PanelRef>, Component>()

/** The code of a panel; without any delay once it has come. */
export async function fetchPanel(ref: PanelRef): Promise<Component> {
  const row = panelTable[ref]
  if (!fetched.has(row)) fetched.set(row, (await loadCode(row.load)).default as Component)
  return fetched.get(row)!
}

/** Fetches panels ahead and mounts none. A failure is told when the panel is really loaded. */
export const prefetchPanels = (id: ModuleId | 'map' | '') => Promise.allSettled(panelsOf(id).map(fetchPanel))

/** Whether the panel shows; nothing for those that decide it themselves. */
export function isVisible(page: MapPage, ref: PanelRef): boolean | undefined {
  const row = panelTable[ref]
  if (!row.module && row.mode === undefined && !row.when) return undefined
  const { module = page.currentModuleId, mode = page.mode, when = () => true } = row
  return module === page.currentModuleId && mode === page.mode && when(page)
}

const modeRows = declarations.flatMap(({ modes = [] }) => modes)

/** A mode without a row, or without an entry in it, answers taps like no tool, and stays when tools end. */
export function modeRowOf(page: MapPage): Partial<ModeRow> {
  const rows = modeRows.filter(({ mode }) => mode === page.mode)
  return rows.find(({ module }) => module === page.currentModuleId) ?? rows.find(({ module }) => !module) ?? {}
}
