/*
 * Checks how the analyses shorten company names and turn statistics into tiles and charts. The
 * cases dwell on what is easily broken: the order of months, merged slices, rates of nothing, and
 * answers with missing lists or names.
 */
import { expect, test } from 'vitest'
import { companyOptions, shortName } from './companies'
import { dutyFigures, hazardFigures, lastYear, rateOf, statusSlices, studyFigures } from './figures'

// After the name come its 'list', 'full' and 'plain' forms. Only the first match is dropped, so
// "中心城区分公司" loses "中心" and keeps "分公司".
test.each([
  ['大型排水设施管理中心', '大排', '大排', '大型排水设施管理'],
  ['Quenlith检测分公司', '检测', '检测', 'Quenlith检测'],
  ['安渠工程公司', '安渠工程公司', '安渠工程', '安渠工程'],
  ['中心城区分公司', '城区分公司', '城区分公司', '城区分公司'],
])('%s is shortened in three ways', (name, ...short) => {
  expect((['list', 'full', 'plain'] as const).map((variant) => shortName(name, variant))).toEqual(short)
})

test('the head office may look at all, and is listed itself only where it is wanted', () => {
  const orgList = ['公司本部', '中区分公司'].map((name, id) => ({ id, name }))
  const labels = (userOrgClassify: string, withHeadOffice?: boolean) =>
    companyOptions({ orgList, userOrgClassify }, withHeadOffice).map(({ label }) => label)
  expect([labels('BB'), labels('FGS'), labels('BB', true)]).toEqual([
    ['所有', '中区'],
    ['中区'],
    ['所有', '本部', '中区'],
  ])
})

// In May, months 6 and 12 belong to last year and so precede 1 and 5.
test.each([
  [['01', '05', '06', '12'], 5, [6, 12, 1, 5]],
  [['12', '11'], 1, [11, 12]],
  [[], 1, []],
])('the months %j end with month %i', (keys, current, order) => {
  expect(lastYear(Object.fromEntries(keys.map((key) => [key, 1])), current).map(({ month }) => month)).toEqual(order)
})

test('what is not finished is summed into the last slice', () => {
  // The three open states add up to 2 + 3 + 1 = 6, and their slice moves behind the finished one.
  const states = Object.entries({ 待整改: 2, 整改未完成: 3, 整改完成: 5, 整改未完成但超期: 1 })
  expect(statusSlices(states.map(([statusName, statusValue]) => ({ statusName, statusValue })))).toEqual([
    { name: '整改完成', value: 5 },
    { name: '整改未完成', value: 6 },
  ])
})

test('the completion rate is that of the two counts, not of the total', () => {
  const unit = {
    companyName: '',
    selfEliminate: 1,
    unSelfEliminate: 3,
    reportFullNum: 10,
    reportDoneNum: 3,
    reportOnTimeDoneNum: 0,
  }
  // 3 done of 1 + 3 hazards is 75%; measured against the total of 10 it would be 30%. The rate is
  // the last series because `barsOf` appends rates after the bars.
  const { option } = hazardFigures({ riskEliminateUnitStatistic: [unit] }).charts[3]!
  expect([option!.series].flat().at(-1)).toMatchObject({ name: '整改完成率', data: [75] })
  // 0/0 is NaN and 1/0 is Infinity, and both must come out as 0.00.
  expect([rateOf(0, 0), rateOf(1, 0)]).toEqual(['0.00', '0.00'])
})

test.each([hazardFigures, dutyFigures, studyFigures])('an answer without its lists draws nothing', (figuresOf) => {
  // The charts stay in the list without an option, so the filter looks at the option and not at
  // the number of charts.
  expect(figuresOf({}).charts.filter(({ option }) => option)).toEqual([])
})

test('hazards that have no grade or type are counted without a name', () => {
  // The types promise a name, so the cast is needed to pass null.
  const nameless = null as never
  const { tiles, charts } = hazardFigures({
    riskEliminateGradeStatistic: [{ riskGradeName: nameless, gradeNum: 2, gradeAccounted: 100 }],
    riskEliminateRiskTypeStatistic: ['触电', '坍塌', nameless].map((riskTypeName) => ({ riskTypeName, typeNum: 1 })),
  })
  // The first tile is the total, so the grades begin at index 1.
  expect(tiles[1]).toMatchObject({ label: '隐患数', value: 2 })
  expect(charts[4]!.option!.radar).toMatchObject({ indicator: [{ name: '触电' }, { name: '坍塌' }, { name: '-' }] })
})
