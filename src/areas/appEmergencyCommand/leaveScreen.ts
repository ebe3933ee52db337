import { nextTick } from 'vue'
import { goBack } from '@/shell/navigation'

/** Steps back once what was just closed has let go of the back key: until then the step would only close that. */
export async function leaveScreen(steps = 1) {
  await nextTick()
  goBack(steps)
}
