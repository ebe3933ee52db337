import { shallowRef } from 'vue'
import type { StudyItem } from '@/net/safeProdService'
import { openWindow } from '@/plugins/otherApps'
import { toast } from '@/shell/dialogs'

/** `playing` is the item whose own video file is to be shown; a video elsewhere opens there. */
export function useStudyVideo() {
  const playing = shallowRef<StudyItem>()

  async function play(item: StudyItem) {
    if (item.onlineStudyVideo?.length) playing.value = item
    else if (item.studyVideoLink) await openWindow(`https://${item.studyVideoLink}`)
    else await toast('无视频信息！', { icon: 'warning' })
  }
  return { playing, play }
}
