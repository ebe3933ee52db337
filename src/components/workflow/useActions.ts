import { isSessionEnd } from '@/net/requestLayer'
import { leaveScreen, useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { useScreen } from '@/shell/navigation'
import { oneAtATime } from '@/shell/oneAtATime'

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** Something became of an order after the user had stepped back from it: lists were asked for too early. */
    'order-stored-late': void
  }
}

/** Says what is wrong, or what did not succeed. The user stays where they are. */
export const refuse = (message: string, duration = 1500) => void toast(message, { icon: 'error', duration })

/** What can be filled in about an order stands at the end of its screen, above the buttons. */
export function showAnswers() {
  const order = document.querySelector('.cardStack')
  order?.scrollTo({ top: order.scrollHeight, behavior: 'smooth' })
}

/** Says what is still to be filled in there, and leads to it. */
export function askFor(message: string) {
  refuse(message)
  showAnswers()
}

/** For screens that change an order: everything that a button does there runs in `act`. */
export function useActions() {
  let visit = 0
  /** In which visit the present action began: the back key works while it asks or reads, and after it has sent. */
  let own = 0
  useScreen({ left: () => void visit++ })

  return {
    send: useSend(),

    /**
     * One action at a time, up to the moment when the screen has been left: whoever taps twice, or another button
     * meanwhile, sends once. Of a session that ended the user hears elsewhere.
     */
    act: oneAtATime(async (action: () => unknown) => {
      own = visit
      try {
        await action()
      } catch (error) {
        if (!isSessionEnd(error)) throw error
      }
    }),

    /**
     * Ends an action: says that all went well, and goes back, unless the user has done that already. The words stand
     * over the next screen: a form that is stored must not be there any more when somebody comes back to it.
     */
    async leave(message: string, steps = 1) {
      void toast(message, { icon: 'success', duration: 1500 })
      if (own === visit) await leaveScreen(steps)
      else eventBus.emit('order-stored-late')
    },
  }
}
