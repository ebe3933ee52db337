import { onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { closeOnBack, type Layer } from '@/shell/back'

/** For what fills the whole window over a screen. The back key closes it, and it goes with its screen. */
export function useViewer(layer: Ref<HTMLElement | null>, close: () => void, level: Layer) {
  const route = useRoute()
  watch(() => route.fullPath, close)
  onBeforeUnmount(closeOnBack(close, level))
  // Whoever types or has the screen read aloud goes on inside it.
  onMounted(() => layer.value?.focus())
}
