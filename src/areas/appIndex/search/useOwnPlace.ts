import { ref } from 'vue'
import { provideListWords } from '@/components/lists/listWords'
import { getCurrentLocation, inGrid, PositionUnknown } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'
import type { GridPoint } from '@/net/pipeTypes'
import { RequestFailure } from '@/net/requestFailure'
import { wait } from '@/shell/wait'

/** Milliseconds that a list waits for a newer place, once the phone has had its full time to find one. */
const patienceAgain = 2000

/**
 * The user's place, for the list of the calling component, which comes nearest first. The list says when it waits
 * for the phone. `source` names it in the system log.
 */
export function useOwnPlace(source: string) {
  let last: GridPoint | undefined
  let wasTried = false
  let located = Promise.resolve(last)

  const waiting = ref(0)
  const isUnlocated = ref(false)
  provideListWords(() => ({
    loading: waiting.value ? '正在定位…' : undefined,
    failed: isUnlocated.value ? '定位失败，请检查GPS后重试。' : undefined,
  }))

  function waitFor<T>(place: Promise<T>) {
    waiting.value++
    return place.finally(() => waiting.value--)
  }

  async function find() {
    try {
      return (last = await inGrid(await getCurrentLocation()))
    } catch (error) {
      tellUnlocated(error, source)
      throw error
    } finally {
      wasTried = true
    }
  }

  return {
    /** Asks the phone anew. Answers the place before where that fails, which is nothing at first. */
    locate() {
      const found = find().catch(() => last)
      return (located = waitFor(wasTried ? Promise.race([found, wait(patienceAgain).then(() => last)]) : found))
    },
    /** What `locate` has answered last, as fields of a query. All pages of a list get the same place. */
    known: async () => (await located) ?? ({ x: '', y: '' } as const),
    /** For a list that fails without a place. A phone that has no positioning at all gets nothing. */
    async required() {
      isUnlocated.value = false
      try {
        return await waitFor(find())
      } catch (error) {
        isUnlocated.value = error instanceof PositionUnknown
        if (isUnlocated.value || error instanceof RequestFailure) throw error
      }
    },
  }
}
