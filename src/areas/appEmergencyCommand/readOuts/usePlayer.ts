import { ref, watch } from 'vue'
import { useOnScreen } from '@/map/useMap'

/** Steps through a number of pictures in a loop. Other pictures of the same number do not disturb it. */
export function usePlayer(count: () => number, playInterval: number, autoPlay: boolean) {
  const currentIndex = ref(0)
  const playState = ref<'pause' | 'playing'>('pause')
  const onScreen = useOnScreen()

  const stop = () => void (playState.value = 'pause')
  const start = () => void (playState.value = count() ? 'playing' : 'pause')
  const next = () => (currentIndex.value = currentIndex.value >= count() - 1 ? 0 : currentIndex.value + 1)

  // Behind another screen it rests: each step would fetch a picture that nobody sees.
  watch(
    () => playState.value === 'playing' && onScreen.value,
    (runs, _, onCleanup) => {
      if (!runs) return
      const timer = setInterval(next, playInterval)
      onCleanup(() => clearInterval(timer))
    },
    { flush: 'sync' },
  )
  watch(count, () => autoPlay && start(), { immediate: true })
  return { currentIndex, playState, toggle: () => (playState.value === 'playing' ? stop() : start()) }
}
