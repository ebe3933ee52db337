import { shallowRef } from 'vue'
import type { Comment } from '@/components/workflow/CommentTrail.vue'
import { showFailure } from '@/net/requestLayer'
import { useLatest } from '@/shell/latest'
import { behindMask } from '@/shell/loadingMask'

/** What was said about an order. Call it in a component that shows this one order. */
export function useOrderComments(ask: () => Promise<Comment[]>, add: (text: string) => Promise<unknown>) {
  const comments = shallowRef<Comment[]>([])
  const begin = useLatest()

  async function load() {
    const isWanted = begin()
    try {
      const found = await ask()
      if (isWanted()) comments.value = found
    } catch (error) {
      console.error('[失败]查询工单评论', error)
    }
  }

  void load()

  return {
    comments,
    /** Answers whether it was stored. */
    async post(text: string) {
      try {
        await behindMask(() => add(text))
      } catch (error) {
        showFailure(error, '评论没有发出，请稍后再试')
        return false
      }
      void load()
      return true
    },
  }
}
