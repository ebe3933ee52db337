import { onScopeDispose } from 'vue'
import { eventBus } from '@/shell/eventBus'

/** Shows the app's loading mask for as long as any work of a component is under way. It ends with the component. */
export function useMask() {
  let underWay = 0
  let gone = false
  const end = () => {
    if (!gone) eventBus.emit('loading-end')
  }
  onScopeDispose(() => {
    if (underWay) end()
    gone = true
  })
  return async <T>(work: Promise<T>): Promise<T> => {
    if (!underWay++) eventBus.emit('loading-start')
    try {
      return await work
    } finally {
      if (!--underWay) end()
    }
  }
}
