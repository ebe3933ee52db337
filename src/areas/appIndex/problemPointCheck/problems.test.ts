/*
 * Checks the functions behind the problem check with plain data: the map's filter, the review
 * form, the profile along the pipes and the statistics. None of them needs a page or a mock. The
 * filter is compared as a whole string, so even its uneven spacing is fixed here.
 */
import { expect, it } from 'vitest'
import { layerFilter } from './problems'
import { formatAnalyzeResult, pipeFacts, profileChart } from './profile'
import { faultOf, findingsOf, formOf } from './review'
import { areaTable, titlesOf } from './statistics'

// The state stays unquoted only when it is the tab's single state and nothing else narrows the
// map. A status wins over the tab, as '2' does over '1,2', and is quoted even when alone.
it.each([
  [['A', 'B'], {}, "(district= 'A'or district='B') and (reviewStatus = '0')"],
  [[], {}, 'reviewStatus = 0'],
  [[], { tabName: '1,2' }, "reviewStatus = '1' or reviewStatus ='2'"],
  [[], { tabName: '1,2', status: '2' }, "reviewStatus = '2'"],
  [[], { type: '雨污混接', manage: "O'Neil" }, "type ='混接点' and (manage ='O''Neil') and (reviewStatus = '0')"],
])('narrows the map for %j %j', (districts, filter, expression) => {
  expect(layerFilter(districts, { type: '', manage: '', status: '', tabName: '0', ...filter })).toBe(expression)
})

it('sends a stored review again as it was', () => {
  // The second colon belongs to the reviewer's own text and must survive the way into the form and
  // back.
  const reason = ['地面沉降', '其他:比例 1:2']
  // Any stored value but 0 means that the problem is there, so 2 comes back as 1.
  const form = formOf({ sameAsReal: 2, reason, opinion: '保留现状', suggestion: '待改造' })
  expect(findingsOf(form)).toEqual({
    sameAsReal: 1,
    reason: JSON.stringify(reason),
    opinion: '保留现状',
    suggestion: '待改造',
  })
  // Reason and opinion are emptied when the problem is denied, but the suggestion still goes along
  // because the advice is still 保留现状.
  expect(findingsOf({ ...form, isSceneSame: 0 })).toEqual({
    sameAsReal: 0,
    reason: '',
    opinion: '',
    suggestion: '待改造',
  })
})

// The rows follow the order of the checks. In the third, both explanations are missing, and the
// one for keeping things as they are is asked for first.
it.each([
  [{ opinion: '保留现状' }, '请选择问题点形成原因'],
  [{ reason: ['其他'] }, '请选择问题点整改建议'],
  [{ reason: ['其他'], opinion: '保留现状' }, '请填写保持现状的理由'],
  [{ reason: ['其他'], opinion: '拆除设施' }, '请填写问题形成的其他原因'],
])('checks %j', (review, message) => expect(faultOf(formOf(review))).toBe(message))

const pipe = { ds1: 0.63, startHeight: 1.24, endHeight: 1.26, length: 10.9, endLayerId: '窨井' }

it('cuts lengths to metres and heights to tenths', () => {
  // The section of 0.63 counts as 0.6, so the tops are 1.2 + 0.6 and 1.3 + 0.6. The limits lie 0.5
  // beyond the extremes: 1.9 + 0.5 and 1.2 - 0.5. Each length of 10.9 is cut to 10 before it is
  // added.
  expect(formatAnalyzeResult([pipe, { ...pipe, endMntid: 5 }])).toEqual({
    bottoms: [
      [1.2, 1.3],
      [1.2, 1.3],
    ],
    tops: [
      [1.8, 1.9],
      [1.8, 1.9],
    ],
    ...{ maxHeight: 2.4, minHeight: 0.7, lengths: [0, 10, 20], facilities: ['', '窨井', '监测点'] },
  })
})

it('shows the sea only where the pipes reach down to it', () => {
  const names = (startHeight: number) =>
    [profileChart('逆坡', [{ ...pipe, startHeight }]).series].flat().map((one) => one!.name)
  // The lower limit is 1 - 0.5 = 0.5 here, above the sea; with -0.2 it is -0.7.
  expect(names(1)).not.toContain('海平面')
  expect(names(-0.2)).toEqual(expect.arrayContaining(['海平面', 'bottomPipe']))
})

it('tells the cross-section of what is no pipe', () => {
  expect(pipeFacts('大管接小管', { ...pipe, aliasName: '沟渠', ds1: 2, ds2: 1.5 })).toContainEqual([
    '显示面积m²',
    '3.0000',
  ])
  expect(pipeFacts('大管接小管', { ...pipe, ds1: 1 })).toContainEqual(['显示面积m²', '0.7850'])
})

it('sums up the areas, also empty ones', () => {
  const { columns, rows } = areaTable({
    areaStat: [
      { area: '中', uphill: 3, total: 3, totalHasReview: 1 },
      { area: '海珠区', total: 0 },
    ],
  })
  expect(columns.map(({ label }) => label)).toEqual(['', '中区分公司', '海珠区', '合计'])
  expect(rows[1]!.cells).toEqual([3, 0, 3])
  // The share that has been reviewed, 1 of 3. An area without problems must read 0.00% and not the
  // result of 0 / 0.
  expect(rows.at(-1)!.cells).toEqual(['33.33% (1/3)', '0.00% (0/0)', '33.33% (1/3)'])
  expect(titlesOf({ way: '按分公司', company: '中', regions: [] }, true).chart).toBe(
    '中区分公司各类问题点复核情况（Orvane管理权属）',
  )
})
