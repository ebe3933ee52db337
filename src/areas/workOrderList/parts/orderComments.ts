import { computed } from 'vue'
import type { Comment } from '@/components/workflow/CommentTrail.vue'
import { createSteps, type KeptStep } from '@/net/steps'
import { useRequest } from '@/net/useRequest'
import { useSend } from '@/net/useSend'

/**
 * Adds to the trail of an order. Not all comments tell their time: a lost one is there when the same has been said once
 * more than `before`, as far as that is known.
 */
export function commentStep(
  text: string,
  { before, ask, add }: { before?: Comment[]; ask: () => Promise<Comment[]>; add: (text: string) => Promise<unknown> },
): KeptStep<unknown> {
  const among = (trail: Comment[]) => trail.filter((comment) => comment.text === text)
  const count = before ? among(before).length : Infinity
  return {
    entered: text,
    run: () => add(text),
    async find() {
      const said = among(await ask())
      return said.length > count ? said : undefined
    },
  }
}

/** What was said about an order. Call it in a component that shows this one order. */
export function useOrderComments(ask: () => Promise<Comment[]>, add: (text: string) => Promise<unknown>) {
  const trail = useRequest(ask)
  const send = useSend()
  /** Of one comment, until it is known to be stored: another tap looks for it first. */
  const steps = createSteps()

  return {
    comments: computed(() => trail.data),
    /** Answers whether it was stored. */
    async post(text: string) {
      const step = commentStep(text, { before: trail.data, ask, add })
      const sent = await send(() => steps.take('comment', step), '评论没有发出，请稍后再试')
      if (sent) steps.reset()
      void trail.reload()
      return Boolean(sent)
    },
  }
}
