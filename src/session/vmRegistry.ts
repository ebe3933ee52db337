import { onUserChange } from '@/shell/session'
import type { HomeMenuEntry } from './menu'

/** What the home screen does for others. */
export interface HomePage {
  /** The granted entry with this id, from either grid. */
  getModule: (id: string) => HomeMenuEntry | null
}

/** What the map page does for others. Each is a switch: called again, it leaves the view. */
export interface MapPage {
  showRegulatoryLedger: () => void
  showSewerage: () => void
}
/** Where the user is, in the city's grid, once the map has found out. */
interface KnowsPlace {
  readonly currentLocation?: { x: number; y: number }
}

const unbuilt = () => ({ appHome: null as HomePage | null, appIndex: null as (MapPage & KnowsPlace) | null })

/** The two pages that live as long as the session. Each signs up when it is built. */
export const vmRegistry = { vm: unbuilt() }

onUserChange(() => Object.assign(vmRegistry.vm, unbuilt()))
