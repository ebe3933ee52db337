import type { PhoneEvent } from '../bridge'
import { leaveApp } from './app'

/**
 * What happens to the phone from outside. It arrives as an event of the page's window, so that the desk
 * around the phone, or a walk, can make it happen.
 */
export function happen(phone: Window, event: PhoneEvent, detail?: unknown) {
  phone.dispatchEvent(new CustomEvent(`phone:${event}`, { detail }))
}

type Handler = (detail?: unknown) => void

const handlers: Record<PhoneEvent, Set<Handler>> = {
  backbutton: new Set(),
  resume: new Set(),
  notificationOpened: new Set(),
  notificationReceived: new Set(),
}

export function on(event: PhoneEvent, handler: Handler) {
  const entry: Handler = (detail) => handler(detail)
  handlers[event].add(entry)
  return () => void handlers[event].delete(entry)
}

/**
 * What the back key does by itself: a step back, or out of the app when there is none. Inside the desk's
 * frame a step too many would leave the desk.
 */
function stepBack() {
  if (window.navigation?.canGoBack === false) leaveApp()
  else history.back()
}

/** Lets the outside reach the phone. */
export function listen() {
  for (const [event, listening] of Object.entries(handlers)) {
    window.addEventListener(`phone:${event}`, (happened) => {
      if (event === 'backbutton' && !listening.size) stepBack()
      for (const handler of [...listening]) handler((happened as CustomEvent).detail)
    })
  }
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') happen(window, 'resume')
  })
}
