import { computed } from 'vue'
import type { Comment } from '@/components/workflow/CommentTrail.vue'
import { useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'

/** What was said about an order. Call it in a component that shows this one order. */
export function useOrderComments(ask: () => Promise<Comment[]>, add: (text: string) => Promise<unknown>) {
  const trail = useRequest(ask)
  const send = useSend()

  return {
    comments: computed(() => trail.data),
    /** Answers whether it was stored. */
    async post(text: string) {
      const sent = await send(() => add(text), '评论没有发出，请稍后再试')
      // Also after a failure: if only the answer was lost, the trail shows the comment.
      void trail.reload()
      return Boolean(sent)
    },
  }
}
