/*
 * Checks, on small inputs made here and without a server, the days a bin query spans, the entries
 * made from deleted features and the split of a batch.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { entry } from '../featuresForTests'
import { batchOf, binEntriesOf, rangeOf } from './recycleBin'

test('"过去24小时" is all of yesterday and today', () => {
  expect(rangeOf(0, dayjs('2026-03-01 08:00'))).toEqual({
    startDate: '2026-02-28 00:00:00',
    endDate: '2026-03-01 23:59:59',
  })
})

test('the bin holds lines that have an end, and shows those that have a start', () => {
  const start = [
    { aliasName: '起点坐标x', sx: 1 },
    { aliasName: '起点坐标y', sy: '2' },
  ]
  const end = [
    { aliasName: '终点坐标x', ex: 3 },
    { aliasName: '终点坐标y', ey: 4 },
  ]
  // Record 0 has both ends, 1 only a start and 2 only an end. A missing caption is read as 0, so 1
  // is dropped for want of an end, while 2 stays with no wkt.
  const details = [[...start, ...end], start, end].map((detalls, objectid) => ({ objectid, detalls: detalls as never }))
  const groups = ['PS_WELL_ZY', 'PS_CANAL_ZY'].map((layerName) => ({ layerName, layer: '', details }))
  expect(binEntriesOf(groups)).toMatchObject([
    { objectid: 0, tableName: 'PS_CANAL_ZY', type: 'mix', wkt: 'LINESTRING (1 2,3 4)' },
    { objectid: 2, wkt: undefined },
  ])
})

test('a batch is split into pipes and canals', () => {
  const [pipe, canal] = [entry('pipe'), entry('canal', { 图层对象id: '9' })]
  // A line given twice is counted twice.
  expect(batchOf([pipe, canal, pipe])).toEqual({
    pipeIds: [7, 7],
    canalIds: [9],
    title: '你将删除 2 条管线;1 条沟渠',
    logged: '管线编号[7,7], 沟渠编号[9]',
  })
  expect(batchOf([canal]).title).toBe('你将删除 1 条沟渠')
})
