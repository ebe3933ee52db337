import type { Component } from 'vue'
import type { Graphic, TapEvent } from '@/map/contract'
import type { ModuleId } from '@/session/menu'
import type { MapPage } from './mapPage'
import { modeIdle, type Mode } from './modeNumbers'

/**
 * What the page calls on its panels, by ref; a panel offers it through `defineExpose`. Each folder adds its own in its
 * `panels.ts`. A panel is missing until it is loaded.
 */
export interface Panels {
  mapLegend?: {
    mapLegendVisible: boolean
    showMapLegend: () => void
    /** Ticks a node of the layer tree, or takes its tick away. */
    checkLayer: (visible: boolean, nodeName: string) => void
  }
}
export type PanelRef = keyof Panels
export type Panel<R extends PanelRef> = Required<Panels>[R]

/** Members that folders add to the page through `actions`, such as the openers of their panels. */
export interface PageActions {
  showMapLegend: () => void
}

/** When a panel is loaded, where it shows, and what it is given. */
export interface PanelRow<R extends PanelRef> {
  /** Its component. */
  load: () => Promise<{ default: abstract new (...given: never[]) => Panel<R> }>
  /** Loaded with these modules, before they open; "map" delays the map for it. Otherwise when it first shows or is called. */
  loadWith?: (ModuleId | 'map')[]
  /** Where it shows, told to it as `visible`: in this module (which loads it), in this mode, under this condition. */
  module?: ModuleId
  mode?: Mode
  when?: (page: MapPage) => boolean
  /** It is unmounted elsewhere, where others are only hidden. */
  onlyThere?: true
  /** Its props beside `visible`, and its listeners. */
  bind?: (page: MapPage) => Record<string, unknown>
  /** Runs once it is mounted, in place of the usual call of `setUpArcgis`. */
  setUp?: (panel: Panel<R>, page: MapPage) => void
}

/** What makes one mode of the map page different from the others. */
export interface ModeRow {
  mode: Mode
  /** For a number that two modules use: this row wins in its module. */
  module?: ModuleId
  /** The answer to a tap, which nobody else hears then. `sign` is what it has hit on the map. */
  tap?: (page: MapPage, tap: TapEvent, sign?: Graphic) => void
  /** Whether taps are the tool's at present. Without it they always are, once it has an answer. */
  takes?: (page: MapPage) => boolean
  /** Ends the tool. With `keepDetail` the list of facilities stays open. Answers false when the user goes on with it. */
  end?: (page: MapPage, keepDetail: boolean) => void | Promise<boolean>
  /** The step that "back" takes inside the panel. Without one it leaves the page. */
  innerStep?: (page: MapPage) => (() => void) | undefined
  /** Runs before the back arrow leaves the page. Answers true when it has navigated itself. */
  leave?: (page: MapPage) => boolean | void
}

/** What makes one kind of map work different from the others. */
export interface ModuleRow {
  /** Whose network it shows: nobody's but the devices', the working chart, or the standard library. */
  group: 'monitoring' | 'execution' | 'standard'
  title: string
  /** Node of the layer tree that is ticked here alone. */
  layer?: string
  /** Nobody edits the network here, whatever their rights. */
  readOnly?: true
  /** Begins the work. The module's panels are loaded by then. */
  open?: (page: MapPage) => void
}

export interface ToolButton {
  /** "map": what people do in every module; "sub": choices within the active tool; "module": what the module is about. */
  column: 'map' | 'sub' | 'module'
  /** Lower numbers stand higher in the column. */
  order: number
  /** Two words stand below each other. */
  label: string | ((page: MapPage) => string)
  /** Name of a glyph. */
  icon: string
  run: (page: MapPage) => void
  /** Always, without it. */
  shown?: (page: MapPage) => unknown
  /** Modes in which it is the active tool. */
  modes?: number[]
  active?: (page: MapPage) => boolean
  badge?: (page: MapPage) => number
}

/** What a folder brings to the map page: the default export of its `panels.ts`. */
export interface Declaration {
  panels?: { [R in PanelRef]?: PanelRow<R> }
  /** Questions that a tool asks over the map. Nobody calls them: each is loaded when `when` first holds. */
  popUps?: { load: () => Promise<{ default: Component }>; when: (page: MapPage) => unknown }[]
  modules?: Partial<Record<ModuleId, ModuleRow>>
  modes?: ModeRow[]
  buttons?: ToolButton[]
  actions?: (page: MapPage) => Partial<PageActions>
  /** A module is about to be shown, maybe the same again: close what does not belong to it. */
  beforeModule?: (page: MapPage, id: ModuleId) => void
  /** The way back to work that waits behind the active tool. "Back" takes it instead of leaving the page. */
  waitingWork?: (page: MapPage) => (() => void) | undefined
  /** A tap that no tool and no panel has taken. */
  freeTap?: (page: MapPage, tap: TapEvent, sign?: Graphic) => void
  /** Whether the crosshair marks the middle of the map. */
  crossHair?: (page: MapPage) => boolean
}

/** For a tool that hears taps in its own panel, or has no use for them. */
export const keepTaps = () => {}

export const toIdle = (page: MapPage) => void (page.mode = modeIdle)

export const inModule =
  (...ids: ModuleId[]) =>
  ({ currentModuleId }: MapPage) =>
    ids.some((id) => id === currentModuleId)

export const inMode =
  (...numbers: Mode[]) =>
  ({ mode }: MapPage) =>
    numbers.includes(mode)

/** Binds `v-model:pageType` to the record that the page shares with a panel. */
export const pageTypeOf = (shared: { pageType: string }) => ({
  pageType: shared.pageType,
  'onUpdate:pageType': (type: string) => (shared.pageType = type),
})

/** A listener for a panel's `close`. A late one must not end the tool that has followed. */
export const closing = (page: MapPage, mode: Mode) => () => void (page.mode === mode && page.reset())
