/*
 * Covers the places where stored records are incomplete or oddly filled: grouping for the tables,
 * and the way of wash and earth risk records from the server into a form and back into a request
 * body. The form functions are used together, since what counts is what a record looks like after
 * the round trip.
 */
import { expect, it } from 'vitest'
import type { PickedLine, PickedPoint } from '@/net/pipeTypes'
import type { EarthRiskOrder } from '@/net/earthRiskService'
import { bodyOf, formOf, isComplete } from '../../cleanPipe/washRecord'
import * as risk from '../../earthRisk/riskRecord'
import { markedPipes, pipeGroups, pointGroups } from './facilityTables'

it('groups pipes by type and size, and points by their two types', () => {
  const lines = [
    { sort: '雨水', dsize: '300', material: '砼', length: 10.1, tagRisk: 1 },
    { sort: '雨水', dsize: '300', dsize2: '200', length: 1 },
    { sort: '雨水', dsize: '300', material: 'PE', length: 0.2 },
  ] as PickedLine[]
  // The first and third pipe share type and size, so 10.1 and 0.2 become 10.30 under the material
  // of the first. The second size sets the other pipe apart.
  expect(pipeGroups(lines)).toEqual([
    { sort: '雨水', size: 'DN300', material: '砼', length: '10.30' },
    { sort: '雨水', size: 'DN200*300', length: '1.00' },
  ])
  expect(markedPipes(lines, 'tagRisk')).toMatchObject([{ length: '10.10' }])
  const points = [null, '雨水', null].map((sort) => ({ subType: '检查井', sort })) as PickedPoint[]
  expect(pointGroups(points)).toMatchObject([
    { sort: '-', count: 2 },
    { sort: '雨水', count: 1 },
  ])
})

// Only the value sent back matters here: '1' survives the round trip, while 'edited' is left out
// of the body as undefined.
it.each([
  ['1', '1'],
  ['edited', undefined],
])('sends the state "%s" of a stored wash back as %s', (state, sent) => {
  expect(bodyOf(formOf({ id: 1, state })).state).toBe(sent)
})

it('takes an earth risk and reasons whose fields are null', () => {
  const form = risk.formOf({ id: 1, riskLevel: null, status: null, remark: null } as unknown as EarthRiskOrder)
  // A null level must not match a reason whose own value is null, so the list stays empty.
  expect(risk.reasonsFor(form.riskLevel, [{ text: '旧划分', value: null }])).toEqual([])
  expect(risk.bodyOf(form, [])).toMatchObject({ remark: '', riskLevel: undefined, status: undefined })
})

// The broken text '[' must neither stop the form from being made nor count as an anomaly, so the
// form is incomplete until one is chosen.
it('wants an anomaly of an abnormal wash, and stores none for a normal one', () => {
  const form = formOf({
    operationSituation: 'abnormal',
    reformStatus: 'complete',
    facilityType: 'line',
    structAnomaly: '[',
  })
  expect(isComplete(form)).toBe(false)
  form.wellAnomaly = ['积淤']
  expect(isComplete(form)).toBe(true)

  const body = bodyOf({ ...form, operationSituation: 'normal' })
  expect(body).toMatchObject({ reformStatus: '', wellAnomaly: '[]' })
  // Looks at the keys themselves, because a field that is present but undefined would count as
  // sent too.
  expect(Object.keys(body).filter((field) => ['lines', 'points'].includes(field))).toEqual([])
})
