import type { Id } from '@/net/serviceTable'
import { changeLine, contestLines, hazardLines, noticeLines, text, type MessageLine } from './messageLines'
import type { PushMessage } from './pushTypes'

/** A message as the server pushes it to the phone. */
export interface SafeProdPushMessage {
  /** The same that it has in the message centre. */
  id: Id
  type: 'riskEliminate' | 'projectPumpDeclare' | 'studyLackTime' | 'contestAnswerRemind'
  data: Omit<PushMessage, 'id'> & { title: string }
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** A message of safe production has just arrived. */
    messagePush: SafeProdPushMessage
  }
}

/** Declarations that somebody has changed. */
const changed = [15, 18, 28, 31]

const lines: Record<SafeProdPushMessage['type'], (data: SafeProdPushMessage['data']) => MessageLine[]> = {
  // The title of a finished rectification says it all.
  riskEliminate: ({ title, ...hazard }) =>
    hazardLines(title === '通知-隐患整改完成' ? { ...hazard, pushContent: '' } : hazard),
  projectPumpDeclare: (data) => [
    text(data.projectName),
    text(data.pushContent),
    ...(changed.includes(data.pushType) ? [changeLine(data)] : []),
  ],
  studyLackTime: noticeLines,
  contestAnswerRemind: contestLines,
}

/** What the pop-up shows of a message; of an unknown kind its title alone. */
export const frameLines = ({ type, data }: SafeProdPushMessage) => lines[type]?.(data) ?? []
