import dayjs from 'dayjs'
import { groupBy } from '../../../src/shell/groupBy'
import type { Account } from '../../accounts'
import { day, now } from '../../clock'
import { companies } from '../../organisation'

/** Who has studied or answered something. Most of them have no account in the sandbox. */
export interface Learner {
  id: string
  name: string
  companyId: number
}

export const learnerOf = ({ id, name, department }: Account): Learner => ({
  id,
  name,
  companyId: department - (department % 100),
})

const [families, given] = ['王李张刘杨赵黄周吴徐', ['建华', '秀英', '志强', '丽娟', '海涛', '晓东', '文静']]

/** More than a list of the first fifty holds. */
export const colleagues: Learner[] = Array.from({ length: 66 }, (_, at) => ({
  id: `colleague${at}`,
  name: families[at % 10]! + given[at % 7]!,
  companyId: 100 * (1 + (at % 6)),
}))

export const companyNameOf = ({ companyId }: Learner) => companies.find(({ id }) => id === companyId)?.name ?? ''

/** Scope "0" is the asker's own company, "1" all of them. */
export const scopeName = (scope: unknown, asker: Learner) => (String(scope) === '1' ? '排水公司' : companyNameOf(asker))

export interface Done {
  learner: Learner
  /** In ms. */
  time: number
}

export const inScope = <T extends Done>(records: T[], scope: unknown, asker: Learner) =>
  records.filter(({ learner }) => String(scope) === '1' || learner.companyId === asker.companyId)

export type Period = 'week' | 'month' | 'year' | 'all'

export function inPeriod<T extends Done>(records: T[], period: Period): T[] {
  if (period === 'all') return records
  const today = dayjs(now()).startOf('day')
  // Weeks begin on Monday.
  const start = period === 'week' ? today.subtract((today.day() + 6) % 7, 'day') : today.startOf(period)
  return records.filter(({ time }) => time >= start.valueOf())
}

/** Everybody with a record, best first by a figure made of his records. */
export function ranked<T extends Done>(records: T[], figureOf: (own: T[]) => number) {
  const byLearner = groupBy(records, ({ learner }) => learner.id)
  return [...byLearner.values()]
    .map((own) => ({ learner: own[0]!.learner, figure: figureOf(own), own }))
    .sort((one, other) => other.figure - one.figure)
}

/** Somebody's figure in a period, and his places in his company and in all; "-" without a record. */
export function placesOf<T extends Done>(records: T[], asker: Learner, figureOf: (own: T[]) => number) {
  const [branch, full] = ['0', '1'].map((scope) => ranked(inScope(records, scope, asker), figureOf))
  const placeIn = (list: typeof full) => list!.findIndex(({ learner }) => learner.id === asker.id) + 1 || '-'
  const figure = full!.find(({ learner }) => learner.id === asker.id)?.figure ?? 0
  return { figure, branchRank: placeIn(branch), fullRank: placeIn(full) }
}

export const hundredths = (value: number) => Math.round(value * 100) / 100
export const daysAgo = (days: number) => now() - days * day
