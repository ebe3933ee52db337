import { shallowReactive } from 'vue'
import { workingModule } from '@/net/pipe/workingModule'
import { onUserChange } from '@/shell/session'
import type { HomeMenuEntry, MenuNode } from './menu'

// Whatever a template or a computed value reads here is read again when it changes.
const state = shallowReactive({ module: undefined as HomeMenuEntry | undefined, single: false })
const rights = shallowReactive(new Map<string, MenuNode>())

function setModule(entry: HomeMenuEntry | undefined) {
  state.module = entry
  workingModule.id = entry?.id ?? ''
}

/** What the user opened last from the home screen, and what the user may do there. */
export const moduleRegistry = {
  setCurrentModule: (entry: HomeMenuEntry) => setModule(entry),
  /** Nothing before the first entry was opened. */
  getCurrentModule: () => state.module,

  /** The menu node that carries the right, or nothing. */
  checkHasPermission: (code: string) => rights.get(code),
  setPermission: (code: string, node: MenuNode) => void rights.set(code, node),
  clearPermission() {
    rights.clear()
    state.single = false
  },

  /** The user holds one function alone, so there is nothing to go back to. */
  isSingleModule: () => state.single,
  setSingleModule: (flag: boolean) => void (state.single = flag),
}

onUserChange(() => {
  setModule(undefined)
  moduleRegistry.clearPermission()
})
