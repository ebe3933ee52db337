import { useScreen } from '@/shell/navigation'
import './night.css'

/** One screen may be told that it is shown before the last is told that it is left. */
const shown = new Set<object>()

/** Gives the app its dark colours while the component's screen is shown. */
export function useNight() {
  const own = {}
  const tint = (change: 'add' | 'delete') => () => {
    shown[change](own)
    document.documentElement.classList.toggle('ecNight', shown.size > 0)
  }
  useScreen({ entered: tint('add'), left: tint('delete') })
}
