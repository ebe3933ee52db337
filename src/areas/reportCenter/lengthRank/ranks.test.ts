/*
 * Checks which rows `ranksOf` keeps, and the units in which it writes lengths and totals.
 */
import { expect, test } from 'vitest'
import { ranksOf } from './ranks'

test('persons are ranked in metres; units in kilometres, without the two that have no pipes', () => {
  const entry = (name: string, length7d: number) => ({ name, loginName: name, length1d: 0, length7d, length30d: 0 })
  const lists = (...sevenDay: ReturnType<typeof entry>[]) => ({ oneDay: [], sevenDay, thirtyDay: [] })
  const units = lists(entry('中区', 900), entry('大型排水设施管理中心', 700), entry('东区', 500))
  const found = {
    partOne: lists(entry('李伟', 5.5)),
    partTwo: { ...units, sumLength1d: 0, sumLength7d: 2100, sumLength30d: 0 },
  }

  // Without a `loginUser` there is no own length, hence the dash.
  expect(ranksOf(found, '周排行', false)).toMatchObject({ rows: [{ name: '李伟', length: '5.50 m' }], total: '-' })
  // The total is 2100 / 1000, not the 1400 m of the two rows left: the unranked 700 m still count.
  expect(ranksOf(found, '周排行', true)).toMatchObject({
    rows: [{ name: '中区' }, { name: '东区', length: '0.50 km' }],
    total: '2.10km',
  })
})
