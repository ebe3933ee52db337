import type { EcMessage, EcSocketMessage, NoticeType } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'

export type OwnMessage = EcMessage & { noticeId?: Id }

export interface MessageGroup {
  type: NoticeType
  /** The first item of the type that is addressed to the user. */
  own?: OwnMessage
}

function itemsOf(text: string): EcSocketMessage[] {
  try {
    const items: unknown = JSON.parse(text)
    return Array.isArray(items) ? items.filter((item) => item?.type) : []
  } catch {
    console.log('[失败]应急消息无法解析')
    return []
  }
}

/** A frame's items by type, in the order in which the types first occur. */
export function groupsOf(frame: string, userId: number): MessageGroup[] {
  const groups = new Map<NoticeType, MessageGroup>()
  for (const { userIds, webSocketInfoIds, ...message } of itemsOf(frame)) {
    const group = groups.get(message.type) ?? { type: message.type }
    groups.set(message.type, group)
    const index = Array.isArray(userIds) ? userIds.findIndex((id) => Number(id) === userId) : -1
    if (index >= 0)
      group.own ??= { ...message, msg: message.msg ?? '', noticeId: webSocketInfoIds?.[index] ?? undefined }
  }
  return [...groups.values()]
}
