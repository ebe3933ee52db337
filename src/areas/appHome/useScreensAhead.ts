import { watch, type Ref } from 'vue'
import type { HomeMenuEntry } from '@/session/menu'
import { bringScreen, shownScreen } from '@/shell/navigation'
import { whenIdle } from '@/shell/whenIdle'

/**
 * Loads the screens behind the tiles while the user looks at the home: loading takes longer than showing them.
 * One at a time and only there, so that neither a tap nor another screen waits for the rest.
 */
export function useScreensAhead(tiles: Ref<HomeMenuEntry[]>) {
  watch([tiles, shownScreen], async ([entries, shown], _, onCleanup) => {
    let isWanted = shown?.name === 'appHome'
    onCleanup(() => (isWanted = false))
    for (const { link } of entries) {
      if (isWanted) await new Promise<void>(whenIdle)
      if (isWanted && link) await bringScreen(link)
    }
  })
}
