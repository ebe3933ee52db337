/*
 * Runs the three unit edits against a faked list answer that tells only part of the unit, and
 * checks what each hands to its save call.
 */
import { expect, test, vi } from 'vitest'
import type { DrainageUnit } from '../records'
import { personsOf } from '../rules/openRecord'
import { unit } from '../rules/recordForTests'
import { unitRegulationService as service } from '../unitRegulationService'
import { createAliasEdit, createMarksEdit, createPersonsEdit } from './unitEdits'

test('what the answer leaves out of a unit is saved as it was, and null as empty', async () => {
  const known: DrainageUnit = { ...unit, listYear: '2025', aeUsid: 'DB1', unitAliasName: '管理处', mark: '污水外运' }
  // Spread over the known unit, a null here replaces its value, while absent fields such as `mark`
  // and `aeUsid` keep theirs.
  const answer = { unitCuuid: unit.unitCuuid, custodian: null, custodianTel: null }
  // Another unit comes first, so the row has to be found by `unitCuuid`, not by position.
  const records = [{ ...unit, unitCuuid: 'c11' }, answer as unknown as DrainageUnit]
  const list = vi.spyOn(service, 'getUnitRegulationList').mockResolvedValue({ records })
  const persons = vi.spyOn(service, 'editAeRltPerson').mockResolvedValue(undefined)
  const alias = vi.spyOn(service, 'editUnitAliasName').mockResolvedValue(undefined)
  const marks = vi.spyOn(service, 'editUnitRegulationUnitMark').mockResolvedValue(undefined)

  // The custodian is entered as already known, which counts as unchanged, so the server's null
  // wins and is stored as ''.
  await createPersonsEdit(known)({ ...personsOf(known), ownerPerson: '新业主' })
  await createAliasEdit(known)('管理处')
  await createMarksEdit(known)('污水外运,雨水散排')
  // The year may have changed since the unit was listed.
  expect(list.mock.lastCall![0]).toMatchObject({ year: '2025', unitCuuid: unit.unitCuuid })
  const changed = { ownerPerson: '新业主', custodian: '', custodianTel: '' }
  expect(persons.mock.lastCall![0]).toMatchObject({ ...personsOf(known), ...changed, aeUsid: 'DB1' })
  expect(alias.mock.lastCall![0]).toMatchObject({ unitAliasName: '管理处' })
  expect(marks.mock.lastCall![0]).toMatchObject({ mark: '污水外运,雨水散排' })
})
