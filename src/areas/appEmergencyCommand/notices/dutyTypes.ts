import type { DutyColumn, DutyTable } from '@/net/emergencyService'

/** A row for each column from the fourth on. The fourth goes with the second captain, the fifth with the third. */
export const dutyTypeRows = ({ columnName = [], dutyInfo }: DutyTable) =>
  columnName.slice(3).map(({ id, groupName, freeType, fixedType }, index) => {
    const captain = dutyInfo?.[0]?.dutyCaptains?.[index + 1]
    return {
      columnId: id,
      groupName,
      freeType: freeType || fixedType || '',
      userName: captain?.userName,
      officerId: captain?.officerId ?? null,
    }
  })

export type DutyTypeRow = ReturnType<typeof dutyTypeRows>[number]

export function dutyTypeUpdate({ columnName = [], teamId }: DutyTable, rows: DutyTypeRow[]) {
  const columns = columnName.map((column): DutyColumn => {
    const row = rows.find(({ columnId }) => columnId === column.id)
    return row ? { ...column, freeType: row.freeType } : column
  })
  const officerIds = JSON.stringify(rows.map(({ officerId }) => officerId))
  return { columnName: JSON.stringify(columns), teamId, matchType: 'free', type: 1, officerIds } as const
}
