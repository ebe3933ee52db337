/*
 * Checks the order search by words and status, and the layer condition built from order ids.
 */
import { expect, it } from 'vitest'
import { filterOrders, layerFilterOf, statusOptions } from './listRules'

/**
 * The third order has no texts: it matches a blank search but not the word "undefined", since
 * `join` writes missing values as nothing.
 */
const orders = [
  { id: 1, statue: 61, reportCode: 'QS1', roadName: '天河路', team: '自营' },
  { id: 2, statue: 6, reportCode: 'QS2', roadName: '天河北路', team: '外包' },
  { id: 3, statue: 1 },
]

it.each([
  ['', '全部工单状态', [1, 2, 3]],
  ['  天河   外包 ', '全部工单状态', [2]],
  ['undefined', '全部工单状态', []],
  ['', '验收-待审核', [1]],
  ['', '计划-待指派', [3]],
])('finds "%s" among "%s"', (serialNumber, name, ids) => {
  // The code may list several statuses separated by commas, so it is looked up by label.
  const state = statusOptions.find(({ label }) => label === name)!.code
  expect(filterOrders(orders, { serialNumber, state }).map(({ id }) => id)).toEqual(ids)
})

it('lets no id change the condition of the layer, and draws nothing without orders', () => {
  // Each quote inside an id is doubled, so the whole id stays one string literal.
  expect(layerFilterOf([7, "x') or ('1'='1"])).toBe("(REPORTID='7') or (REPORTID='x'') or (''1''=''1')")
  expect(layerFilterOf([])).toBe('-1')
})
