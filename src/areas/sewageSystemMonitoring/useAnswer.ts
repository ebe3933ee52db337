import { ref, shallowRef } from 'vue'
import { useLatest } from '@/shell/latest'

/** What a page asks for when it is built, and again when that has failed. No answer at all is a failure too. */
export function useAnswer<T>(ask: () => Promise<T | undefined>) {
  const answer = shallowRef<T>()
  const state = ref<'loading' | 'failed'>()
  const begin = useLatest()

  async function load() {
    const isWanted = begin()
    state.value = 'loading'
    const given = await ask().catch(() => undefined)
    if (!isWanted()) return
    if (given) answer.value = given
    state.value = given ? undefined : 'failed'
  }
  void load()

  return { answer, state, load }
}
