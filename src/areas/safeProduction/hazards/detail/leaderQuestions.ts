import { PageType } from './pageType'

export const leaders = [
  { code: '1', label: '分管领导' },
  { code: '2', label: '主要领导' },
]

export interface LeaderQuestion {
  question: string
  /** What is sent for "不上报". */
  no: string
  /** What is sent for "上报": one value, or one for each set of ticked leaders. */
  yes: string | Record<'1' | '2' | '1,2', string>
}

/** By page type. The two with ticks send different numbers for the same ticks, as their services want them. */
export const leaderQuestions: Record<string, LeaderQuestion> = {
  [PageType.branchNotice]: { question: '是否需要上报主要领导', no: '0', yes: '1' },
  [PageType.headNotice]: { question: '请勾选需要上报的领导', no: '0', yes: { 1: '1', 2: '2', '1,2': '3' } },
  [PageType.auditAndAsk]: { question: '是否需要上报领导', no: '1', yes: '2' },
  [PageType.auditAndTick]: { question: '请勾选需要上报的领导', no: '3', yes: { 1: '1', 2: '2', '1,2': '2' } },
}

/** What "上报" sends. Nothing where leaders have to be ticked and none is. */
export const reportValue = ({ yes }: LeaderQuestion, ticks: string[]): string | undefined =>
  typeof yes === 'string' ? yes : yes[[...ticks].sort().join() as keyof typeof yes]
