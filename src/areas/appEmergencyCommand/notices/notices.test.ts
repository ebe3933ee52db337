/*
 * Checks which buttons a notice offers by type, state and duty, and that columns and captains stay
 * paired from the table to the update. Plain objects are enough, as no request is made.
 */
import { expect, test } from 'vitest'
import type { EcNotice } from '@/net/emergencyService'
import { dutyTypeRows, dutyTypeUpdate } from './dutyTypes'
import { buttonsOf } from './noticeKinds'

test.each([
  ['reserve', 0, true, ['交接班', '出勤']],
  ['reserve', 0, false, ['知悉']],
  ['reserve', 0, undefined, []],
  ['reserve', 1, true, []],
  ['revocationReserve', 0, true, []],
  ['revocationReserve', 0, false, ['预警撤防']],
  ['urge', 0, undefined, ['知悉']],
  ['unheardOf', 0, true, []],
])('a %s notice in state %i, expected on duty: %s', (type, state, isAttending, buttons) => {
  // The cast lets in incomplete notices and a type outside the table. The order of the texts
  // counts too, since the main button is last.
  expect(buttonsOf({ type, state } as EcNotice, isAttending).map(([text]) => text)).toEqual(buttons)
})

test('the fourth column goes with the second captain', () => {
  const columnName = [1, 2, 3, 4, 5].map((id) => ({ id, groupName: `列${id}`, fixedType: '标准组' }))
  const dutyCaptains = [11, 12, 13].map((officerId) => ({ officerId, userName: `队长${officerId}` }))
  const table = { teamId: 2, columnName, dutyInfo: [{ dutyCaptains }] }
  const rows = dutyTypeRows(table)
  // Five columns give two rows, for the ids 4 and 5, so this is column 5. Captain 11 belongs to no
  // row.
  rows[1]!.freeType = '巡防组'
  const update = dutyTypeUpdate(table, rows)
  expect(update.officerIds).toBe('[12,13]')
  const types = JSON.parse(update.columnName).map((column: { freeType?: string }) => column.freeType)
  expect(types).toEqual([undefined, undefined, undefined, '标准组', '巡防组'])
})
