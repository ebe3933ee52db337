import { computed, shallowRef } from 'vue'
import { onUserChange } from '@/shell/session'
import { toOptions } from '../form/options'

/**
 * What a server's dictionary holds, asked for once for each user. Make it at the top of a module. A failure is not
 * kept: the next `load` asks again.
 */
export function cachedDictionary<D>(ask: () => Promise<D>) {
  const value = shallowRef<D>()
  let answer: Promise<D> | undefined

  function load(): Promise<D> {
    if (answer) return answer
    const asked: Promise<D> = ask().then(
      (data) => {
        if (answer === asked) value.value = data
        return data
      },
      (error: unknown) => {
        if (answer === asked) answer = undefined
        throw error
      },
    )
    return (answer = asked)
  }

  function forget() {
    answer = value.value = undefined
  }
  onUserChange(forget)

  return {
    /** Undefined until it has come. */
    data: computed(() => value.value),
    load,
    /** `load` for a screen that can do without: a failure is only logged. */
    prepare: () => load().catch((error: unknown) => void console.error('[失败]获取字典', error)),
    forget,
    /** Options from a list in it; none until it has come. */
    options: <C extends string, L extends string, E extends Partial<Record<C | L, unknown>>>(
      find: (data: NonNullable<D>) => E[] | null | undefined,
      code: C,
      label: L,
    ) => computed(() => toOptions(value.value ? find(value.value) : [], code, label)),
  }
}
