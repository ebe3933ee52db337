/*
 * Checks the rules of a day's plan: which fault is told first, what goes out to the server, how
 * hazards and measures follow a risk point, and how a filed plan reads back. The tests share a
 * small dictionary and a plan without faults, of which each case changes a part.
 */
import { expect, test } from 'vitest'
import { firstFault } from '@/components/form/formRows'
import type { NextDayPlanInfo } from '@/net/safeProdService'
import { followRiskPoint, formOf, isImportant, isStopped, jobTexts, newWork, optionsOf, other } from './plan'
import { workChecks, workOf, type Work } from './plan'

const list = (names: Record<number, string>) =>
  Object.entries(names).map(([id, dictName]) => ({ id: Number(id), dictGroup: '', dictName }))
const options = optionsOf({
  nextDayMajorJobContent: list({ 1: '清疏', 2: '停工' }),
  riskPoint: list({ 11: '井下', 12: '基坑' }),
  hazardousFactors: list({ 21: '中毒', 22: '坠落' }),
  riskControlMeasures: list({ 31: '通风' }),
})

/**
 * `chosen` replaces single lists and leaves the others, whereas `more` comes last and replaces
 * whole fields, such as `typed`.
 */
const work = (chosen: Partial<Work['chosen']> = {}, more: Partial<Work> = {}): Work => ({
  ...newWork(),
  chosen: {
    nextDayMajorJobContent: [1],
    riskPoint: [11],
    hazardousFactors: [21],
    riskControlMeasures: [other, 31],
    ...chosen,
  },
  ownUnitWorkerNum: '0',
  outerUnitWorkNum: '2',
  ...more,
})

// 其他 without a text is a fault only where it is the sole choice, as the second and third cases
// show. With 停工 chosen, neither risk points nor a number of workers are asked for.
test.each<[Work, string | undefined]>([
  [work(), undefined],
  [work({ nextDayMajorJobContent: [other, 1] }), undefined],
  [work({ nextDayMajorJobContent: [other], riskPoint: [] }), '请填写次日主要作业的其他选项的内容'],
  [work({ nextDayMajorJobContent: [2], riskPoint: [] }, { ownUnitWorkerNum: '' }), undefined],
  [work({ riskPoint: [] }, { outerUnitWorkNum: '' }), '请填写外委单位作业人数'],
  [work({ hazardousFactors: [other] }), '请填写危害因素的其他选项的内容'],
  [work({ riskControlMeasures: [other] }), '请填写风险防控措施'],
  [work({ riskControlMeasures: [other] }, { typed: { riskControlMeasures: '围挡' } }), undefined],
])('checks of plan %#', (plan, fault) => {
  expect(firstFault(workChecks(isStopped(plan, options)), plan)).toBe(fault)
})

test('lists go out in the order of the dictionary, with 其他 last', () => {
  // Chosen as other, 12, 11, they go out as 11, 12, other. A typed text goes with the empty id,
  // which otherwise stands alone.
  expect(formOf(work({ riskPoint: [other, 12, 11] }, { typed: { riskPoint: '夜间' } }), options)).toMatchObject({
    riskPoint:
      '[{"id":"11","customOptionText":"井下"},{"id":"12","customOptionText":"基坑"},{"id":"","customOptionText":"夜间"}]',
    riskControlMeasures: '[{"id":"31","customOptionText":"通风"},{"id":""}]',
  })
})

test('a day without work sends nothing of what was entered below the jobs', () => {
  // `toEqual` would also fail on a remark left in the form, which `toMatchObject` would let pass.
  expect(formOf(work({ nextDayMajorJobContent: [2] }, { remark: '备注' }), options)).toEqual({
    nextDayMajorJobContent: '[{"id":"2","customOptionText":"停工"}]',
    riskPoint: '[]',
    hazardousFactors: '[]',
    riskControlMeasures: '[]',
    ownUnitWorkerNum: '',
    outerUnitWorkNum: '',
  })
})

test('hazards and measures take the state that their risk point has when the relations arrive', () => {
  const plan = work({ riskPoint: [11, 12], hazardousFactors: [], riskControlMeasures: [other] })
  // Ids may come as strings or numbers. 22 belongs to both points and is still listed once.
  followRiskPoint(plan, options, 11, ['21', '22', '31'])
  followRiskPoint(plan, options, 12, [22])
  expect(plan.chosen).toMatchObject({ hazardousFactors: [21, 22], riskControlMeasures: [other, 31] })
  plan.chosen.riskPoint = [12]
  // Point 11 is no longer chosen, so its late relations take away 21, 22 and 31, even though point
  // 12 had brought 22 too. 其他 stays.
  followRiskPoint(plan, options, 11, [21, 22, 31])
  expect(plan.chosen).toMatchObject({ hazardousFactors: [], riskControlMeasures: [other] })
})

test('a filed plan reads back, and is important also where the dictionary lacks the job', () => {
  // The dictionary lacks 563: it gives no text, yet makes the plan important and stays among the
  // chosen ids.
  const jobs = [{ id: '', customOptionText: '进场' }, { id: 563 }, { id: 1 }]
  expect(jobTexts(jobs, options.nextDayMajorJobContent)).toEqual(['进场', '清疏'])
  expect([isImportant(jobs), isImportant(jobs.slice(2))]).toEqual([true, false])
  expect(workOf({ nextDayMajorJobContent: jobs } as NextDayPlanInfo)).toMatchObject({
    chosen: { nextDayMajorJobContent: [other, 563, 1], riskPoint: [] },
    typed: { nextDayMajorJobContent: '进场' },
  })
})
