import { readMessage, screenOf, type StoredMessage } from '@/areas/appHome'
import type { RiskEliminateReportPushInfo } from '@/net/safeProdService'

export const maxMessages = 20
const linesPerSlide = 3

export function slidesOf(records: RiskEliminateReportPushInfo[]): StoredMessage[][] {
  const messages = records.slice(0, maxMessages).map(readMessage)
  return Array.from({ length: Math.ceil(messages.length / linesPerSlide) }, (_, slide) =>
    messages.slice(slide * linesPerSlide, (slide + 1) * linesPerSlide),
  )
}

/** A hazard is known by its project; any other message by its notice. */
export const infoText = ({ pushType, infoName, pushContent }: StoredMessage) =>
  (pushType <= 12 ? infoName : pushContent) ?? ''

/** Where a line of the strip leads. Nothing for a type that the app does not know. */
export function targetOf(message: StoredMessage) {
  const target = screenOf(message, 'homePage')
  if (!target) return undefined
  const { data } = target.query
  const hasRead = message.unread ? 0 : 1
  return { screen: target.screen, query: { from: 'homePage', data: 'mesId' in data ? { ...data, hasRead } : data } }
}
