/*
 * Turns the day's duty entries into table rows of three leader lines each, dropping entries whose
 * grade is neither of the two listed.
 */
import type { TodayDuty } from '@/net/emergencyService'

export interface LeaderLine {
  role?: string
  name?: string
  phone?: string
}

/** The coordinating bodies first, then the branches. The first line of each always shows. */
export const todayDutyTableData = (entries: TodayDuty[]) =>
  ['统筹机构', '分支机构'].flatMap((grade) =>
    entries
      .filter((entry) => entry.grade === grade)
      .map((entry, index) => {
        // `index` counts within the filtered grade, so position among the other entries does not
        // matter.
        const isTop = grade === '统筹机构' && index === 0
        const captain = entry.dutyInfo?.[0]?.dutyCaptains?.[0]
        // Without a captain the third line is an empty object.
        const lines: LeaderLine[] = [
          { role: isTop ? '主要领导' : '带班领导', name: entry.leadName, phone: entry.leadPhone },
          { role: isTop ? '分管领导' : '总值', name: entry.totalName, phone: entry.totalPhone },
          captain ? { role: entry.columnName?.[2]?.groupName, name: captain.userName, phone: captain.phone } : {},
        ]
        return { grade, team: entry.team, lines }
      }),
  )
