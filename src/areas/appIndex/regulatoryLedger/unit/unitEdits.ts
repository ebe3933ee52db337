import type { FieldRules } from '@/net/ownChanges'
import { createEdit, readNow } from '@/net/presentRecord'
import { firstChoices } from '../list/filters'
import type { DrainageUnit, UnitPersons } from '../records'
import { belowStandard } from '../rules/checkList'
import { personRoles, personsOf } from '../rules/openRecord'
import { unitRegulationService } from '../unitRegulationService'

/* What several forms change about a unit. Begin an edit when its form begins. */

/** The unit as the server has it. The list that its page came from is asked: other services may tell less of a unit. */
export async function readUnit(unit: DrainageUnit): Promise<DrainageUnit | undefined> {
  const { unitCuuid, listYear } = unit
  const everything = { ...firstChoices(), keyword: '', sort: '', x: '', y: '', pageNumber: 1, pageSize: 20 } as const
  const found = await unitRegulationService.getUnitRegulationList({ ...everything, year: listYear!, unitCuuid })
  const now = found?.records?.find((other) => other.unitCuuid === unitCuuid)
  return now && { ...unit, ...now }
}
export const unitNow = (unit: DrainageUnit) => readNow(() => readUnit(unit), '排水单元')

/** Answers what to store: what the user has changed since, over what the server has `now`, if that is known already. */
function createUnitEdit<T extends object>(
  unit: DrainageUnit,
  partOf: (unit: DrainageUnit) => T,
  rules?: FieldRules<T>,
) {
  const begun = partOf(unit)
  const edit = createEdit<T>(rules)
  edit.begin(begun)
  return (entered: Partial<T>, now?: DrainageUnit) =>
    edit.over({ ...begun, ...entered }, async () => partOf(now ?? (await unitNow(unit))))
}

/** Stores a unit's four persons and its number, and answers what the unit's row has to take over. */
export function createPersonsEdit(unit: DrainageUnit) {
  const filedOf = (source: DrainageUnit) => ({
    ...personsOf(source),
    aeUsid: source.aeUsid ?? '',
    standardStatus: source.standardStatus || belowStandard,
  })
  const present = createUnitEdit(unit, filedOf, { together: personRoles.map(([, name]) => [name, `${name}Tel`]) })
  return async (entered: UnitPersons & { aeUsid?: string }, now?: DrainageUnit) => {
    const { standardStatus, ...stored } = await present(entered, now)
    await unitRegulationService.editAeRltPerson({ unitCuuid: unit.unitCuuid, ...stored, standardStatus })
    return stored
  }
}

/** Stores a unit's marks, each of which counts by itself. `ordered` settles how they are written. */
export function createMarksEdit(unit: DrainageUnit, ordered = (mark: string) => mark) {
  const present = createUnitEdit(unit, ({ mark }) => ({ mark: mark ?? '' }), { lists: ['mark'] })
  return async (entered: string, now?: DrainageUnit) => {
    const mark = ordered((await present({ mark: entered }, now)).mark)
    await unitRegulationService.editUnitRegulationUnitMark({ unitCuuid: unit.unitCuuid, mark })
    return { mark }
  }
}

/** Stores the name on a unit's signboard. */
export function createAliasEdit(unit: DrainageUnit) {
  const present = createUnitEdit(unit, ({ unitAliasName }) => ({ unitAliasName: unitAliasName ?? '' }))
  return async (entered: string) => {
    const stored = await present({ unitAliasName: entered })
    await unitRegulationService.editUnitAliasName({ unitCuuid: unit.unitCuuid, ...stored })
    return stored
  }
}
