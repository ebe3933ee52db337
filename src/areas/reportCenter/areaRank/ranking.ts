import dayjs from 'dayjs'
import { numberOf } from '@/components/figures'
import type { WQRankRow } from '@/net/monitorStatService'

/** A name with two directions belongs to the first of these. */
const branches = [
  { letter: '东', districtClass: 'east' },
  { letter: '南', districtClass: 'south' },
  { letter: '西', districtClass: 'west' },
  { letter: '北', districtClass: 'north' },
  { letter: '中', districtClass: 'center' },
]

export const areasOf = (rows: WQRankRow[]) =>
  rows.map((row, at) => ({
    ...row,
    ...branches.find(({ letter }) => row.district.includes(letter)),
    orderIndex: at + 1,
    districtSplit: row.district.replaceAll('区片', '区 片'),
    yearRankList: [...(row.yearRankList ?? [])].sort((one, other) => (one.yearMonth < other.yearMonth ? -1 : 1)),
  }))
export type RankedArea = ReturnType<typeof areasOf>[number]

/** The rises and falls of each branch, in the order of their best areas. */
export const overviewOf = (areas: RankedArea[]) =>
  [...new Set(areas.flatMap(({ letter }) => letter ?? []))].map((letter) => {
    const own = areas.filter((area) => area.letter === letter)
    const count = (field: 'rankChange' | 'scoreChange', change: string) =>
      own.filter((area) => area[field] === change).length
    return {
      label: `${letter}区分公司`,
      areaCount: own.length,
      rankUpCount: count('rankChange', '1'),
      rankDownCount: count('rankChange', '-1'),
      scoreUpCount: count('scoreChange', '1'),
      scoreDownCount: count('scoreChange', '-1'),
    }
  })

export const monthBefore = (month: string) => dayjs(month).subtract(1, 'month').format('YYYY-MM')

const firstMonth = '2020-02'

/** This month's ranking, or else the latest before it. A failure ends the search. */
export async function latestRanking(from: string, ask: (month: string) => Promise<WQRankRow[]>) {
  for (let month = from; ; month = monthBefore(month)) {
    const rows = await ask(month)
    if (rows.length || month <= firstMonth) return { month, rows }
  }
}

/** Three or four figures, whatever the size. */
export function formatNum(value: unknown) {
  const number = numberOf(value)
  return number ? number.toFixed(number > 99.999 ? 0 : number > 9.999 ? 1 : 2) : '-'
}
