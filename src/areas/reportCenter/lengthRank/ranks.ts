import { numberOf } from '@/components/figures'
import type { HandledLengthStatistics } from '@/net/receiveLogService'

export const periods = {
  日排行: { list: 'oneDay', span: '1d' },
  周排行: { list: 'sevenDay', span: '7d' },
  月排行: { list: 'thirtyDay', span: '30d' },
} as const

/** They look after no pipes of their own. The total still holds them. */
const unranked = ['大型排水设施管理中心', 'Quenlith检测分公司']

function lengthText(metres: unknown, unit: 'm' | 'km', joint = ' ') {
  const length = numberOf(metres)
  return length === undefined ? '-' : `${(unit === 'km' ? length / 1000 : length).toFixed(2)}${joint}${unit}`
}

/** The rows in the server's order, and what stands below them. */
export function ranksOf(found: Partial<HandledLengthStatistics>, period: keyof typeof periods, ofUnits: boolean) {
  const { partOne, partTwo, loginUser } = found
  const { list, span } = periods[period]
  const entries = ofUnits ? partTwo?.[list]?.filter(({ loginName }) => !unranked.includes(loginName)) : partOne?.[list]
  return {
    rows: (entries ?? []).map((entry) => ({
      name: entry.name,
      length: lengthText(entry[`length${span}`], ofUnits ? 'km' : 'm'),
    })),
    ownRank: loginUser?.[`competition${span}`],
    total: lengthText(ofUnits ? partTwo?.[`sumLength${span}`] : loginUser?.[`length${span}`], 'km', ''),
  }
}
