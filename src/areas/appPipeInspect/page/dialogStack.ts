import { computed, inject, provide, shallowReactive, type InjectionKey } from 'vue'

export interface PanelOptions {
  /** Taps on the map are this panel's while it shows. */
  picks?: boolean
  /** Opened by a report page, to which the back key returns. The page's own tools wait meanwhile. */
  errand?: boolean
  opened?: () => void
  closed?: () => void
}

/** The open panels of a map page. Only the uppermost shows; closing it brings back the one below. */
export function createDialogStack() {
  const panels = new Map<string, PanelOptions>()
  const names = shallowReactive<string[]>([])
  const top = () => names.at(-1)

  function close(name = top()) {
    if (!name || !names.includes(name)) return
    names.splice(names.indexOf(name), 1)
    panels.get(name)?.closed?.()
  }

  function open(name: string) {
    const at = names.indexOf(name)
    if (at >= 0) names.splice(at, 1)
    names.push(name)
    if (at < 0) panels.get(name)?.opened?.()
  }

  const closeAll = () => [...names].reverse().forEach((name) => close(name))
  const isOpen = (name: string) => names.includes(name)

  return {
    top,
    open,
    close,
    closeAll,
    isOpen,
    register: (name: string, options: PanelOptions) => void panels.set(name, options),
    topOptions: () => panels.get(top() ?? '') ?? {},
    /** For a tool's button: whatever is open closes before its own panel opens. */
    toggle(name: string) {
      const wasOpen = isOpen(name)
      closeAll()
      if (!wasOpen) open(name)
    },
  }
}

export type DialogStack = ReturnType<typeof createDialogStack>
const key: InjectionKey<DialogStack> = Symbol('dialogStack')

export function provideDialogStack() {
  const stack = createDialogStack()
  provide(key, stack)
  return stack
}

export const useDialogStack = () => inject(key)!

export function usePanel(name: string, options: PanelOptions = {}) {
  const stack = useDialogStack()
  stack.register(name, options)
  return {
    isOpen: computed(() => stack.isOpen(name)),
    isVisible: computed(() => stack.top() === name),
    openPanel: () => stack.open(name),
    closePanel: () => stack.close(name),
  }
}
