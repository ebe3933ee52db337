import { onScopeDispose } from 'vue'

/**
 * For what can be asked again while an answer is still under way. Each call begins a question and
 * answers a function that tells whether its answer is still wanted: no later question has begun, and
 * the component still lives.
 */
export function useLatest(): () => () => boolean {
  let asked = 0
  onScopeDispose(() => asked++)
  return () => {
    const question = ++asked
    return () => question === asked
  }
}
