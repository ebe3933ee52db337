import { onScopeDispose, ref, watch } from 'vue'

/** Steps through a number of pictures in a loop. Other pictures of the same number do not disturb it. */
export function usePlayer(count: () => number, playInterval: number, autoPlay: boolean) {
  const currentIndex = ref(0)
  const playState = ref<'pause' | 'playing'>('pause')
  let timer: ReturnType<typeof setInterval> | undefined

  function stop() {
    clearInterval(timer)
    playState.value = 'pause'
  }

  function start() {
    stop()
    if (!count()) return
    playState.value = 'playing'
    const next = () => (currentIndex.value = currentIndex.value >= count() - 1 ? 0 : currentIndex.value + 1)
    timer = setInterval(next, playInterval)
  }

  watch(count, () => autoPlay && start(), { immediate: true })
  onScopeDispose(stop)
  return { currentIndex, playState, toggle: () => (playState.value === 'playing' ? stop() : start()) }
}
