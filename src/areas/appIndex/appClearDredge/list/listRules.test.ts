import { expect, it } from 'vitest'
import { filterOrders, layerFilterOf } from './listRules'

const orders = [
  { id: 1, statue: 61, reportCode: 'QS1', roadName: '天河路', team: '自营' },
  { id: 2, statue: 6, reportCode: 'QS2', roadName: '天河北路', team: '外包' },
  { id: 3, statue: 1 },
]

it.each([
  ['', '', [1, 2, 3]],
  ['  天河   外包 ', '', [2]],
  ['undefined', '', []],
  ['', '61,7,8', [1]],
])('finds "%s" among the statuses "%s"', (serialNumber, state, ids) =>
  expect(filterOrders(orders, { serialNumber, state }).map(({ id }) => id)).toEqual(ids),
)

it('lets no id change the condition of the layer, and draws nothing without orders', () => {
  expect(layerFilterOf([7, "x') or ('1'='1"])).toBe("(REPORTID='7') or (REPORTID='x'') or (''1''=''1')")
  expect(layerFilterOf([])).toBe('-1')
})
