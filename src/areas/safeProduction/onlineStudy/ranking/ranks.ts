import type { SpecialRankList } from '@/net/safeProdService'

export interface RankRow {
  place: number
  userName: string
  value: number | string
}

export const periods = ['周', '月', '年', '总'] as const
export type Period = (typeof periods)[number]

/** Lists come best first, so a place is a position. */
export const rankRows = <K extends string>(
  list: ({ userName: string } & Record<K, number>)[] | null | undefined,
  field: K,
): RankRow[] => (list ?? []).map((entry, at) => ({ place: at + 1, userName: entry.userName, value: entry[field] }))

export const shortNameOf = (companyName?: string | null) =>
  companyName && /分公司|中心/.test(companyName) ? companyName.slice(0, 2) : '本部'

export type ScoreType = 'oneceTopRank' | 'avgTopRank'

/** The user's own line above a special exam's list; none while the user has no place on it. */
export function ownRows(ranks: SpecialRankList, scoreType: ScoreType): RankRow[] {
  const own = scoreType === 'oneceTopRank' ? ranks.selfOnceRank : ranks.selfAvgRank
  const place = Number(own?.userRank)
  if (!own || !place) return []
  const value = String(own.answerGrade).includes('.') ? Number(own.answerGrade).toFixed(2) : own.answerGrade
  return [{ place, userName: ranks.userName, value }]
}
