import type { InjectionKey } from 'vue'

/** Whether the open order waits behind another tool. Its panels stand in the map's dock and have to hide themselves. */
export const isSetAside: InjectionKey<() => boolean> = Symbol('isSetAside')
