/*
 * Checks what a tap on the map leads to and where its box has room, by handing small made-up
 * findings straight to the functions of boxContent. The tap tests share one unit with three
 * households, so the expected counts and ids can be read off that list. The position test needs
 * only sizes, as the calculation touches no map.
 */
import { expect, test } from 'vitest'
import { calcPosition, outcomeOfCluster, outcomeOfTap } from './boxContent'

const pshResult = ['餐饮类', '居民类', '餐饮类'].map((SEWAGETYPE, at) => ({ SEWAGETYPE, OBJECTID: at + 1 }))
const unit = { NAME: '甲', CUUID: 'u', ADDFIELD5: '居民住宅', pshResult }
const onHousehold = { ...unit, findPsh: [{ OBJECTID: 2 }] }
const well = { layer: 'PS_WELL_ZY' }
const household = { households: { type: 'detail', ids: 2 } }

// 2500 still counts as near, and there a well wins over a household. At 3000 both are passed over,
// so a finding without `ADDFIELD5` gives nothing.
test.each([
  [2500, { psdy: onHousehold, well }, '挂接情况'],
  [2500, { psdy: onHousehold }, household],
  [2500, { psdy: unit }, '甲(排水单元)'],
  [3000, { psdy: onHousehold, well }, '甲(排水单元)'],
  [3000, { psdy: { findPsh: [{ OBJECTID: 2 }] }, well }, undefined],
])('a tap at scale %i on %j gives %j', (scale, found, expected) => {
  const { box, jump } = outcomeOfTap(found, scale)
  expect(box?.title ?? jump).toEqual(expected)
})

test('rows lead to their households, and an empty row nowhere', () => {
  expect(outcomeOfTap({ psdy: unit }, 5000).box!.rows[0]).toEqual({
    label: '餐饮类',
    count: 2,
    jump: { households: { type: 'list', ids: '1,3' } },
  })
  expect(outcomeOfTap({ well }, 500).box!.rows.map(({ jump }) => jump)).toEqual([undefined, undefined])
  expect(outcomeOfCluster({ countNum: 1, objectId: 2 }).jump).toEqual(household)
})

// With these sizes the anchor may have x from 100 to 275, and y from 180 (100 + 80 of headroom) to
// 650 (700 - 50). The false rows lie one pixel outside one limit each.
test.each([
  [100, 180, true],
  [99, 180, false],
  [100, 179, false],
  [276, 400, false],
  [200, 651, false],
])('anchored at %i, %i the box shows: %s', (x, y, fits) => {
  expect(calcPosition({ x, y }, { width: 200, height: 100 }, { width: 375, height: 700 }).fits).toBe(fits)
})
