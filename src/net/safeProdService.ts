import { declarations } from './safeProd/declarations'
import { duty } from './safeProd/duty'
import { exams } from './safeProd/exams'
import { hazards } from './safeProd/hazards'
import { messages } from './safeProd/messages'
import { plans } from './safeProd/plans'
import { statistics } from './safeProd/statistics'
import { study } from './safeProd/study'

export type * from './safeProd/declarations'
export type * from './safeProd/duty'
export type * from './safeProd/exams'
export type * from './safeProd/hazards'
export type * from './safeProd/messages'
export type * from './safeProd/plans'
export type * from './safeProd/shared'
export type * from './safeProd/statistics'
export type * from './safeProd/study'

/** What the app asks of the safe-production back end. */
export const safeProdService = {
  ...messages,
  ...hazards,
  ...declarations,
  ...duty,
  ...plans,
  ...study,
  ...exams,
  ...statistics,
}
