/*
 * Checks what is sent for a new point of the network. `request` finds the type by its value, lays
 * the typed fields over the start values of its form, and passes both to `newPointRequest`.
 */
import { expect, test } from 'vitest'
import { tables } from '../entries'
import { newPointForm, newPointRequest, pointTypePages, type PointForm } from './newPoints'

const place = { x: 1, y: 2, address: '', inTempChart: false }
/**
 * A type without a form passes undefined here, so `newPointRequest` works with an empty form and
 * sends no measures, as 暗接点 shows.
 */
function request(value: string, typed: PointForm = {}, at = place) {
  const type = pointTypePages.flat().find((other) => other.value === value)!
  return newPointRequest(type, at, type.form && { ...newPointForm(type.form), ...typed })
}

// `toEqual` fails on any extra field that has a value, so these cases also show that an empty
// address and a place outside the temporary chart send nothing.
test.each([
  ['雨水_接驳井', { tableName: tables.well, subtype: '接驳井', sort: '雨水', bottom_h: 0, sur_h: 0 }],
  ['暗接点', { tableName: '其他', subtype: '', sort: '雨水' }],
  ['雨水口', { tableName: tables.inlet, subtype: '', sort: '', sur_h: 0 }],
  ['排放口', { tableName: tables.outlet, subtype: '', sort: '雨水', runState: '否', bottom_h: 0, sur_h: 0 }],
  ['拍门', { tableName: tables.flapGate, subtype: '拍门', sort: '雨水', top_h: 0, cen_deep: 0, size_: 0, sur_h: 0 }],
])('%s with nothing typed', (value, fields) => expect(request(value)).toEqual({ x: 1, y: 2, ...fields }))

test('the form counts over the type, with the user’s own words in the place of 其他', () => {
  const typed = {
    sort: '污水',
    subtype: '其他',
    subtype_other: ' 电动 ',
    gate_property: ['泄洪', '其他'],
    gate_property_other: '调水',
  }
  const sent = request('闸门', typed, { ...place, address: '路1号', inTempChart: true })
  // The type itself says 雨水 and has no subtype, so both values must come from the form. The typed
  // subtype loses its blanks.
  expect(sent).toMatchObject({
    sort: '污水',
    subtype: '电动',
    gate_property: '泄洪,调水',
    addr: '路1号',
    isTempChart: 1,
  })
  expect(sent).not.toHaveProperty('subtype_other')
})

test('an emptied elevation is 0', () => expect(request('溢流口', { sur_h: '' })).toMatchObject({ sur_h: 0 }))
