import { nextTick, shallowReactive, type Component } from 'vue'
import { toast } from '@/shell/dialogs'
import type { MapPage } from './mapPage'
import type { Panel, PanelRef } from './panels'
import { fetchPanel } from './panelTable'

export interface PanelLoader {
  /**
   * Loads and mounts a panel, once. Fulfilled with nothing when it exists only elsewhere, or could
   * not be fetched; the user is told of the last, and the next call tries again.
   */
  loadPanel: <R extends PanelRef>(ref: R) => Promise<Panel<R> | undefined>
  /**
   * Calls a panel: at once if it is there, else in order once it is loaded. Calls that are still waiting when the
   * user ends the tool are dropped, so that no panel opens over the next tool.
   */
  withPanel: <R extends PanelRef>(ref: R, use: (panel: Panel<R>) => unknown) => Promise<void>
  /** The code that has arrived. `PanelPlace.vue` mounts it. */
  readonly panelCode: Map<PanelRef, Component>
}

export const sayNotLoaded = (error: unknown) => {
  console.error('[失败]加载面板', error)
  void toast('功能没有加载成功，请检查网络后重试', { icon: 'error', duration: 3000 })
}

export function panelLoader(page: MapPage): PanelLoader {
  const panelCode = shallowReactive(new Map<PanelRef, Component>())
  const loading = new Map<PanelRef, Promise<void>>()

  async function mount(ref: PanelRef) {
    const code = await fetchPanel(ref).catch(sayNotLoaded)
    if (code) panelCode.set(ref, code)
    await nextTick()
    loading.delete(ref)
  }

  return {
    panelCode,
    async loadPanel<R extends PanelRef>(ref: R) {
      if (!page.panels[ref] && !loading.has(ref)) loading.set(ref, mount(ref))
      await loading.get(ref)
      return page.panels[ref] as Panel<R> | undefined
    },
    async withPanel<R extends PanelRef>(ref: R, use: (panel: Panel<R>) => unknown) {
      const { endedTools } = page
      // While earlier calls wait, a later one must not overtake them.
      const panel = ((!loading.has(ref) && page.panels[ref]) || (await page.loadPanel(ref))) as Panel<R> | undefined
      if (panel && endedTools === page.endedTools && !page.isOver) await use(panel)
    },
  }
}
