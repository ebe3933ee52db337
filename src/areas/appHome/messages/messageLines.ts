/*
 * Builds the label and value pairs shown for a message, for pushed frames and stored messages
 * alike. A missing value becomes an empty string, so each kind keeps a fixed number and order of
 * lines.
 */
import type { PushContent } from '@/net/safeProdService'

/** A line of a message as it is shown. Not every line has a label. */
export interface MessageLine {
  key: string
  value: string
}

export const line = (key: string, value: string | undefined): MessageLine => ({ key, value: value ?? '' })
export const text = (value: string | undefined) => line('', value)

export const noticeLines = ({ pushContent }: PushContent) => [text(pushContent)]

/**
 * Only a null or undefined limit leaves the value empty; a limit of 0 still reads "0小时".
 */
export const hazardLines = ({ projectName, timeLimit, riskDescribe, refromPerson, pushContent }: PushContent) => [
  text(projectName),
  line('整改时限:', timeLimit == null ? '' : `${timeLimit}小时`),
  line('隐患描述:', riskDescribe),
  line('整改责任人:', refromPerson),
  text(pushContent),
]

export const contestLines = ({ contestName, startTime, endTime, pushContent }: PushContent) => [
  line('竞赛名:', contestName),
  line('开始时间:', startTime),
  line('结束时间:', endTime),
  text(pushContent),
]

export const changeLine = ({ updateContent }: PushContent) => line('变动的内容:', updateContent)
