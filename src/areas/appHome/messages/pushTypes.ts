import type { ScreenName } from '@/shell/screen'
import type { PushContent } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { changeLine, contestLines, hazardLines, line, noticeLines, text, type MessageLine } from './messageLines'

/** What a message is about, whichever way it came. */
export interface PushMessage extends PushContent {
  id: Id
  pushType: number
  reportId?: Id
  taskName?: string
}

interface PushType {
  /** The screen that handles such a message. */
  screen: ScreenName
  /** What it gets of the message, beside the id. Without this list it gets nothing at all. */
  takes?: (keyof PushMessage)[]
  /** What the user may do there. */
  may?: { canEdit?: true; canAudit?: true }
  /** Stands in for the opener's name, by which the screen chooses its tab. */
  from?: string
  /** What the message centre shows of it. */
  lines: (content: PushContent) => MessageLine[]
}

const alike = (types: number[], pushType: PushType) => Object.fromEntries(types.map((type) => [type, pushType]))

/** The messages about one kind of declaration: returned, filed, changed, and waiting for an audit. */
const declaration = (
  screen: ScreenName,
  label: string,
  [returned, filed, changed, waiting]: [number, number, number, number],
): Record<number, PushType> => ({
  [returned]: {
    screen: 'informationDeclare',
    takes: ['infoId', 'declareChildType'],
    may: { canEdit: true },
    lines: (about) => [line(label, about.infoName), line('审核意见:', about.auditOpinion), text(about.pushContent)],
  },
  [filed]: { screen, takes: ['infoId'], lines: (about) => [text(about.infoName), text(about.pushContent)] },
  [changed]: {
    screen,
    takes: ['infoId'],
    lines: (about) => [
      text(about.infoName),
      text(about.pushContent),
      ...(about.updateContent ? [changeLine(about)] : []),
    ],
  },
  [waiting]: { screen, takes: ['infoId', 'infoType', 'processName'], may: { canAudit: true }, lines: noticeLines },
})

/** Every kind of safe-production message. */
export const pushTypes: Record<number, PushType> = {
  ...alike([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12], {
    screen: 'riskDetail',
    takes: ['pushType', 'reportId', 'taskName', 'isSelfEliminate'],
    lines: hazardLines,
  }),
  ...declaration('projectDetail', '项目名:', [13, 14, 15, 22]),
  ...declaration('pumpDetail', '泵站名:', [16, 17, 18, 23]),
  ...declaration('gateStationDetail', '闸站名:', [26, 27, 28, 24]),
  ...declaration('pipeMaintDetail', '作业班组:', [29, 30, 31, 25]),
  ...alike([19, 20, 21], { screen: 'onlineStudy', from: 'messagePushModal', lines: noticeLines }),
  32: { screen: 'competitionAnswer', lines: contestLines },
}

/** Types that ask the user to act, as the server wants them listed. */
export const needHandlePushType = '2,3,4,5,6,7,22,23,24,25'
/** All others are mere notices. */
export const readOnlyPushType = Object.keys(pushTypes)
  .filter((type) => !needHandlePushType.split(',').includes(type))
  .join(',')

/** The screen that a message opens, and its query. Nothing for a type that the app does not know. */
export function screenOf(message: PushMessage, opener: string) {
  const pushType = pushTypes[message.pushType]
  if (!pushType) return undefined
  const { screen, takes, may, from = opener } = pushType
  const taken = takes?.map((field) => [field, message[field]])
  const data = taken ? { ...Object.fromEntries(taken), mesId: message.id, ...may } : {}
  return { screen, query: { from, data } }
}
