/*
 * Turns a server record into the message that the message centre lists. The content arrives as a
 * JSON string; when it parses to an object, the entry for its type in `pushTypes` lays out the
 * lines, otherwise the raw text is shown.
 */
import type { PushContent, RiskEliminateReportPushInfo } from '@/net/safeProdService'
import { noticeLines, text, type MessageLine } from './messageLines'
import { pushTypes, type PushMessage } from './pushTypes'

/** A message as the message centre knows it. */
export interface StoredMessage extends PushMessage {
  title: string
  time: string
  unread: boolean
  lines: MessageLine[]
}

function parse(json: string): PushContent | undefined {
  try {
    const content: unknown = JSON.parse(json)
    // Text such as `123` or `null` is valid JSON but no record, so it is shown as plain words too.
    return content && typeof content === 'object' ? content : undefined
  } catch {
    return undefined
  }
}

export function readMessage(record: RiskEliminateReportPushInfo): StoredMessage {
  const { id, pushType, reportId, taskName, pushContent } = record
  const content = parse(pushContent)
  // Words that are no record are the notice itself.
  const plain = pushContent ? [text(pushContent)] : []
  // Content is spread first so that the record's own id and type win over equal names in it.
  return {
    ...content,
    id,
    pushType,
    reportId,
    taskName,
    title: record.pushTitle,
    time: record.pushTime,
    unread: !record.hasRead,
    lines: content ? (pushTypes[pushType]?.lines ?? noticeLines)(content) : plain,
  }
}
