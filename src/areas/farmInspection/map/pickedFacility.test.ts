/*
 * Follows a tapped feature from the server's groups through `facilityGroups` to the flat record
 * that `picked` hands over. Most cases send one feature through both steps, so a change in either
 * can fail them.
 */
import { expect, test } from 'vitest'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import { facilityGroups, isWithinReach, picked } from './pickedFacility'

const group = (aliasName: string, tableName = '', fields: [string, string][] = [], wkt = 'POINT (10 20)') =>
  ({
    aliasName,
    tableName,
    features: [
      { wkt, primaryField: 'U1', fieldDetails: fields.map(([key, value]) => ({ key, value, fieldName: key })) },
    ],
  }) as PipeFeatureGroup
const only = (found: PipeFeatureGroup) => facilityGroups([found])[0]!.data[0]!

// The farm points move from third place to first, the other two keep their order, and 农污管道 is
// gone.
test('the farm points come first, and the other farm layers are dropped', () => {
  const answer = ['窨井', '农污管道', '农污设施点', '农污处理设施'].map((name) => group(name))
  expect(facilityGroups(answer).map(({ type }) => type)).toEqual(['农污设施点', '窨井', '农污处理设施'])
})

test('a farm facility is named by its own fields, the last of a key counting', () => {
  const fields: [string, string][] = [
    ['设施名称', '旧名'],
    ['设施名称', '新名'],
    ['设施编号', 'NW-1'],
    ['设施类型', '人工湿地'],
    ['地址', '村口'],
    ['所在镇/街', '石井镇'],
    ['cuuid', 'C1'],
  ]
  // `flowDistrict` stands in none of the fields given, so `picked` supplies it.
  expect(picked(only(group('农污设施点', 'VILLAGEWU_FACILITIES_POINT', fields)))).toMatchObject({
    x: 10,
    y: 20,
    type: 'normal',
    facilityName: '新名',
    facilityNumber: 'NW-1',
    facilityType: '人工湿地',
    facilityUsid: 'U1',
    facilityCuuid: 'C1',
    facilityInfo: { addr: '村口', town: '石井镇', flowDistrict: '非纳入城镇' },
  })
})

// The middle of (0,0) and (10,4) is (5,2); the far vertex at (90,90) has no say. The single
// diameter fills both ends.
test('a line lies in the middle of its first stretch and brings its measures', () => {
  const line = group(
    '排水管道',
    'PS_PIPE_ZY',
    [
      ['终点usid', 'W2'],
      ['管径（毫米）', '300'],
    ],
    'LINESTRING (0 0, 10 4, 90 90)',
  )
  expect(picked(only(line))).toMatchObject({ x: 5, y: 2, eldUsid: 'W2', startPsize: '300', endPsize: '300' })
})

// A 雨水篦子 keeps its name even with 污水, and a spout falls back to its group's alias.
test.each([
  ['PS_PIPE_ZY', '雨水', '雨水管'],
  ['PS_WELL_ZY', '污水', '污水井'],
  ['PS_CANAL_ZY', '雨污合流', '合流渠'],
  ['PS_COMB_ZY', '污水', '雨水篦子'],
  ['PS_SPOUT_ZY', '雨水', '图层'],
])('%s with %s is handed over as %s', (table, water, kind) => {
  expect(picked(only(group('图层', table, [['管类', water]]))).facilityType).toBe(kind)
})

// The limit itself is already out of reach.
test('the reach ends at 500.87 m', () => {
  expect([500.86, 500.87].map((x) => isWithinReach({ x, y: 0 }, { x: 0, y: 0 }))).toEqual([true, false])
})
