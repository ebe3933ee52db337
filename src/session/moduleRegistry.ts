import { workingModule } from '@/net/pipe/workingModule'
import { onUserChange } from '@/shell/session'
import type { HomeMenuEntry, MenuNode } from './menu'

let currentModule: HomeMenuEntry | undefined
let single = false
const rights = new Map<string, MenuNode>()

function setModule(entry: HomeMenuEntry | undefined) {
  currentModule = entry
  workingModule.id = entry?.id ?? ''
}

/** What the user opened last from the home screen, and what the user may do there. */
export const moduleRegistry = {
  setCurrentModule: (entry: HomeMenuEntry) => setModule(entry),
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
  setModule(undefined)
  moduleRegistry.clearPermission()
})
