/*
 * Reads orders the way the screen does and compares the labels and texts that come out. Every case
 * goes through told, which runs readOrder, drops the rows that do not apply and maps label to
 * text. One test covers orders stored as records and as text, the other which lines each kind of
 * order shows or leaves out.
 */
import { expect, test } from 'vitest'
import { textOf } from '@/components/form/viewRows'
import type { DeviceWorkOrder, OrderContent } from '@/net/deviceIotService'
import { readOrder } from '../parts/readOrder'
import { reportRows } from './orderRows'

type Given = Omit<Partial<DeviceWorkOrder>, 'content'> & { content: OrderContent | string }

/** What stands on the screen, by its label. */
function told(given: Given) {
  const order = readOrder(given as DeviceWorkOrder)!
  // A row without a shown condition counts as shown.
  const rows = reportRows(order).filter(({ shown }) => shown?.(order) ?? true)
  return Object.fromEntries(rows.map((row) => [row.label, textOf(row, order)]))
}

test('an order is read alike whether its parts come as records or as text', () => {
  const json = { bNormalSignal: 1, bHasWholeLook: 0 } as const
  const content = { type: '日常巡检', json }
  // Text within text: json is turned into a string first and then again as part of content, so
  // readOrder has to parse both levels.
  const asText = JSON.stringify({ ...content, json: JSON.stringify(json) })
  const expected = { 工单编号: 'GD1', 维护类型: '日常巡检', 信号正常: '是', 外观完整: '否' }
  expect(told({ reportType: 0, orderSeq: 'GD1', content })).toMatchObject(expected)
  expect(told({ reportType: 0, orderSeq: 'GD1', content: asText })).toMatchObject(expected)
  expect(readOrder('{"cut off')).toBeUndefined()
  // Damage to json costs only the lines read from it. The order itself must still be readable, or
  // told would throw on it.
  expect(told({ reportType: 0, content: { json: '{"cut off' } })).not.toHaveProperty('信号正常')
})

// After the order come the labels that must appear and those that must not. For the anomaly, a
// wellDepth of null drops its line while an empty elevation keeps one.
test.each<[string, Given, string[], string[]]>([
  ['an upkeep of a gauge', { reportType: 0, content: { json: {} } }, ['电池正常'], ['雨量计检查']],
  ['an upkeep of a rain gauge', { reportType: 0, content: { json: { bCheckRainGauge: 0 } } }, ['雨量计检查'], []],
  ['a move to a well', { reportType: 1, content: { json: { facilityTypeName: 'WD' } } }, ['拟迁移地址', '井深'], []],
  ['a move to a pole', { reportType: 1, content: { json: { facilityTypeName: 'RF' } } }, ['拟迁移地址'], ['井深']],
  ['a move without a plan', { reportType: 1, content: {} }, ['上报人'], ['拟迁移地址']],
  ['a fault', { reportType: 5, content: {} }, ['故障类型', '运维单位'], ['异常类型']],
  [
    'an anomaly',
    { reportType: 5, reportTag: '监测异常', content: { wellDepth: null as never, elevation: '' } },
    ['异常类型', '地面高程'],
    ['故障类型', '实测井深'],
  ],
  ['an anomaly of its own kind', { reportType: 4, content: {} }, [], ['工单编号']],
])('%s', (_, given, there, missing) => {
  const labels = Object.keys(told(given))
  expect(labels).toEqual(expect.arrayContaining(there))
  expect(labels.filter((label) => missing.includes(label))).toEqual([])
})
