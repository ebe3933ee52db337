import { onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { closeOnBack } from '@/shell/navigation'

/** For what fills the whole window over a screen. The back key closes it, and it goes with its screen. */
export function useViewer(layer: Ref<HTMLElement | null>, close: () => void) {
  const route = useRoute()
  watch(() => route.fullPath, close)
  onBeforeUnmount(closeOnBack(close))
  // Whoever types or has the screen read aloud goes on inside it.
  onMounted(() => layer.value?.focus())
}
