import { messages } from './safeProd/messages'

export type * from './safeProd/messages'

/** Hazards, declarations, daily duty, learning and their messages: the safe-production back end. */
export const safeProdService = {
  ...messages,
}
