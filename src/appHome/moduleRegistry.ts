import { onUserChange } from '@/shell/session'
import type { HomeMenuEntry, MenuNode } from './menu'

let currentModule: HomeMenuEntry | undefined
let single = false
const rights = new Map<string, MenuNode>()

/** What the user opened last from the home screen, and what the user may do there. */
export const moduleRegistry = {
  setCurrentModule: (entry: HomeMenuEntry) => void (currentModule = entry),
  /** Nothing before the first entry was opened. */
  getCurrentModule: () => currentModule,

  /** The menu node that carries the right, or nothing. */
  checkHasPermission: (code: string) => rights.get(code),
  setPermission: (code: string, node: MenuNode) => void rights.set(code, node),
  clearPermission() {
    rights.clear()
    single = false
  },

  /** The user holds one function alone, so there is nothing to go back to. */
  isSingleModule: () => single,
  setSingleModule: (flag: boolean) => void (single = flag),
}

onUserChange(() => {
  currentModule = undefined
  moduleRegistry.clearPermission()
})
