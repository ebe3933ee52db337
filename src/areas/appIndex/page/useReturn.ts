import { watch } from 'vue'
import { useWholePage } from './mapPage'

/**
 * For a panel that shows data: whoever looks at a message, or at any other screen, finds the panel as he left it. `read`
 * runs then, and brings what has changed meanwhile.
 */
export function useReturn(read: () => unknown) {
  const page = useWholePage()
  watch(
    () => page.returns,
    () => void read(),
  )
}
