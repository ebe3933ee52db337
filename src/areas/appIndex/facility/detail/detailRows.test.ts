/*
 * Checks the rows that `detailRowsOf` makes from sample features: their order, their texts and the
 * edit mode behind each. The samples come from `entry`, with a table, stored attributes and a
 * geometry, and `read` flattens the rows so that they compare as strings.
 */
import { expect, test } from 'vitest'
import type { FacilityEntry } from '../entries'
import { entry } from '../featuresForTests'
import { detailRowsOf } from './detailRows'

/**
 * A row without a mode ends in a bare `|`, because `join` writes undefined as an empty string.
 */
const read = (of: FacilityEntry) => detailRowsOf(of).map(({ label, text, mode }) => [label, text, mode].join('|'))

test('a bent pipe ends at its last vertex, and what has its own row is not repeated', () => {
  const pipe = entry('pipe', { 管类: '污水', '管径（毫米）': '600', 管线等级: '特级' }, 'LINESTRING (1 2,3 4,5.126 6)')
  expect(read(pipe)).toEqual([
    '设施类型|排水管道|4',
    '类别|污水|1',
    '起点管底高程||4',
    '终点管底高程||4',
    '管径（毫米）|600|5',
    '管线等级||9',
    '标识码|U1|',
    '图层对象id|7|',
    '起点坐标|1.00 , 2.00|',
    '终点坐标|5.13 , 6.00|',
  ])
})

// The exact lengths catch any ordinary or stored attribute row that slips in beside the form's
// own.
test('gates and pump wells show their form and nothing else', () => {
  const gate = read(entry('gate', { 控制类型: '手动控制', 闸门用途: '泄洪,防潮' }))
  expect(gate).toHaveLength(15)
  expect(gate).toEqual(expect.arrayContaining(['闸门用途|泄洪、防潮|10', '坐标|10.00 ,20.00|2']))
  expect(read(entry('well', { 窨井类别: '泵井', 材质: '砖' }))).toHaveLength(13)
})

test('a feature without a position can be neither moved nor hooked up', () => {
  expect(read(entry('inlet', { 混接类型: '接驳井' }, ''))).toEqual(expect.arrayContaining(['关联排水单元||', '坐标||']))
  expect(read(entry('tee')).map((row) => row.split('|')[0])).toEqual(['设施类型', '自编码', '标识码', '图层对象id'])
})
