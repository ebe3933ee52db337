/*
 * Checks the rows by label: `rowsOf` turns the list into an object, which tells a row without a
 * value from a row that is absent.
 */
import { expect, test } from 'vitest'
import { installRows } from './installRows'

const facility = { imei: '86', name: '1号井' }
const rowsOf = (installed: Partial<Parameters<typeof installRows>[0]>) =>
  Object.fromEntries(installRows({ type: 'WD', facility, ...installed }).map(({ label, value }) => [label, value]))

test('pipes are measured in metres, but for those entered in millimetres', () => {
  // The bound is exclusive: 100 still counts as metres, 101 as millimetres.
  const widths = [0.8, 100, 101].map((diameter) => rowsOf({ record: { param: { diameter } } })['管径'])
  expect(widths).toEqual(['0.8m', '100m', '101mm'])
})

test('rows are empty where nothing is known', () => {
  expect(rowsOf({ record: { info: { district2: '猎德集水区' } } })).toMatchObject({ 污水系统: '猎德', 井深: undefined })
  expect(rowsOf({ isUnregistered: true })['设备名字']).toBe('86WD')
  expect(rowsOf({ type: 'RF' })).not.toHaveProperty('井深')
})
