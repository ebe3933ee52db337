import type { DrainageUnit, UnitPersons } from '../records'
import { belowStandard } from '../rules/checkList'
import { personsOf } from '../rules/openRecord'
import { unitRegulationService } from '../unitRegulationService'

/** Stores a unit's four persons, and answers what the unit's row has to take over. */
export async function editAeRltPerson(unit: DrainageUnit, source: UnitPersons, aeUsid = unit.aeUsid ?? '') {
  const stored = { ...personsOf(source), aeUsid }
  const { unitCuuid, standardStatus } = unit
  await unitRegulationService.editAeRltPerson({ unitCuuid, ...stored, standardStatus: standardStatus || belowStandard })
  return stored
}
