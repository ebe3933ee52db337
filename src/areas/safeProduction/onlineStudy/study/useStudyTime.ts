import { watch, type Ref } from 'vue'
import { safeProdService, type StudyItem } from '@/net/safeProdService'

/** Counts the seconds for which an item is open, and saves them as one record when it is closed or replaced. */
export function useStudyTime(open: Ref<StudyItem | undefined>) {
  watch(
    open,
    (item, _, onCleanup) => {
      if (!item) return
      let studyDuration = 0
      const timer = setInterval(() => studyDuration++, 1000)
      onCleanup(() => {
        clearInterval(timer)
        safeProdService
          .saveOlStudyTime({ studyDuration, studyId: item.id })
          .catch((error: unknown) => console.error('[失败]保存学习记录', error))
      })
    },
    { flush: 'sync' },
  )
}
