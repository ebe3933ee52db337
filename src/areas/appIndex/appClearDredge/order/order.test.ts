/*
 * Pins down the rules of an order on plain values, without map or server: which page state and
 * next status follow from its status, the user and his rights, how quantities are limited, and
 * what is sent or refused. In the tables the last column is the expected outcome. Most of the
 * later cases build the form with `infoOf` and hand it to the rule under test.
 */
import { describe, expect, it } from 'vitest'
import type { ClearDredgeOrder } from '../records'
import { checklistOf, tickedProblems } from './checklist'
import { infoOf, limitOf, teamsFor } from './orderInfo'
import { assignmentFault, draftFault, draftOf, progressFault, progressOf, typeUnnamed } from './requests'
import { approvedStatus, pageStateOf, submittedStatus } from './status'

/**
 * The id is a string while most orders below hold the number 3, so the rules have to match the
 * two.
 */
const user = (...rights: string[]) => ({ id: '3', name: '周强', has: (right: string) => rights.includes(right) })

describe('who does what', () => {
  // Verifiers are matched by whole ids: user 3 may audit with '12,3', but not with '12,34', which
  // merely contains the digit. A draft at -11 opens for its own `pzUserId` without any right, and
  // for an inspector even if it is another's.
  it.each([
    [{ statue: -11, pzUserId: 9 }, 'cleanup-inspector', 'create'],
    [{ statue: -11, pzUserId: 3 }, '', 'create'],
    [{ statue: -1, pzUserId: 3 }, 'cleanup-inspector', 'view'],
    [{ statue: 1 }, 'cleanup-handle', 'assign'],
    [{ statue: 2, qsEdit: true }, '', 'start'],
    [{ statue: 3, teamLeaderId: 3 }, '', 'view'],
    [{ statue: 31, teamLeaderId: 3 }, '', 'check'],
    [{ statue: 4 }, 'cleanup-manager', 'view'],
    [{ statue: 6, verfyPersonId: '12,34' }, '', 'view'],
    [{ statue: 6, verfyPersonId: '12,3' }, '', 'audit'],
    [{ statue: 61, pzUserId: '3' }, '', 'check'],
    [{ statue: 11 }, 'cleanup-handle-officer', 'view'],
  ])('opens %o with the right "%s" as %s', (order, right, state) => expect(pageStateOf(order, user(right))).toBe(state))

  // The team leader's own dredging goes straight to 4, that of another user to 31. An audit
  // reaches 7 if the user is the order's `pzUserId` or a candidate; if he is neither, it goes to
  // 61.
  it.each([
    ['edit', { teamLeaderId: 3 }, false, '4'],
    ['edit', { teamLeaderId: 4 }, true, '31'],
    ['audit', { pzUserId: 3 }, false, '7'],
    ['audit', { pzUserId: 4 }, true, '7'],
    ['audit', { pzUserId: 4 }, false, '61'],
  ] as const)('submits %s of %o, as candidate %s, to %s', (state, order, isCandidate, next) =>
    expect(submittedStatus({ statue: 0, ...order }, user(), state, isCandidate)).toBe(next),
  )

  // From 11, agreement leads to 2 for the 自营 team, but to 12 for 外包; a refusal leads to 12 as
  // well. 61 goes on to 7 even without agreement, and 9 has no next status.
  it.each([
    [11, '自营一队', true, 2],
    [11, '自营', false, 12],
    [11, '外包', true, 12],
    [61, '', false, 7],
    [9, '', true, undefined],
  ])('approves %s of "%s" (%s) to %s', (statue, team, agrees, next) =>
    expect(approvedStatus({ statue, team }, agrees)).toBe(next),
  )
})

describe('quantities', () => {
  // The bounds matter: 300 still gives one team and 300.01 two, while 10000 gives one again.
  it.each([
    [300, 1],
    [300.01, 2],
    [9999, 2],
    [10000, 1],
    ['', 1],
  ])('offers for %s m %i teams', (planclLength, count) =>
    expect(teamsFor(infoOf({ planclLength }).formData)).toHaveLength(count),
  )

  // Undefined means that the value may stand. A plan of 0 is a real ceiling, whereas a blank plan
  // sets none and only turns -1 into 0. 自营 may exceed its plan: 9 passes against 5. The accepted
  // figure is held to the dredged one, so 10 becomes 9.
  it.each([
    ['actual', { plan: 0, actual: '1' }, '外包', '0'],
    ['actual', { plan: 5, actual: '-1' }, '外包', undefined],
    ['actual', { plan: '', actual: '-1' }, '外包', '0'],
    ['actual', { plan: '', actual: '-' }, '外包', undefined],
    ['actual', { plan: 5, actual: '9' }, '自营', undefined],
    ['audit', { actual: '9', audit: '10' }, '外包', '9'],
  ] as const)('limits %s of %o for %s to %s', (column, values, team, limit) =>
    expect(limitOf({ ...infoOf().formData[0], ...values }, column, team)?.value).toBe(limit),
  )

  it('wants every dredged quantity, of which 0 is one, and no accepted one', () => {
    // Everything but the sludge is filled in, the inlets with 0, so the sludge must be the one
    // fault told.
    const done = { actualclLength: 30, actualclWellNum: 2, actualclCombNum: 0, actualPersonNum: 4 }
    expect(progressFault(infoOf(done))).toBe('清疏淤泥量(m³)不能为空')
    expect(progressFault(infoOf({ ...done, actualDesiltNum: 1 }))).toBeUndefined()
  })
})

describe('what is sent', () => {
  const draft: Partial<ClearDredgeOrder> = {
    ...{ partionWkt: 'POLYGON', dsize: 'DN300', sort: '雨水', siltationDegree: '满管' },
    ...{ roadName: '天河路', roadStartName: '东', roadEndName: '西' },
  }

  it('adds the ends to the road once, and only on submit', () => {
    const { roadName } = draftOf(infoOf(draft), true)
    expect(roadName).toBe('天河路(东~西)')
    // The name fed in here already ends in (东~西), which must not be appended a second time.
    expect(draftOf(infoOf({ ...draft, roadName }), true).roadName).toBe(roadName)
    expect(draftOf(infoOf(draft), false)).toMatchObject({
      roadName: '天河路',
      planEndTime: '',
      befortRemark: ' ',
      status: '-11',
    })
  })

  it('leaves out photo lists that have not come', () => {
    const info = infoOf({ id: 1 })
    info.afterFeekback.imgs = [{ id: 'a' }, {}, { id: 'b' }]
    // The entry without an id is dropped from the joined string. A list that was never set stays
    // undefined, so it cannot pass for an empty one.
    expect(progressOf(info)).toMatchObject({ beforeDesilt: undefined, afterDesilt: 'a,b' })
  })

  it('stops at the first fault', () => {
    // Sort and road are both blank, but only the one checked first is told.
    expect(draftFault(infoOf({ ...draft, sort: '', roadName: '' }))).toBe('管道属性不能为空')
    const qsProblemRltList = [{ facitityType: '', problemType: '', detail: '坍塌' }]
    // A blank type falls under 其他, where the user has to type the name.
    expect(draftFault(infoOf({ ...draft, qsProblemRltList }))).toBe(typeUnnamed)
    const assigned = { desiltWay: '应急单', team: '自营', teamLeaderId: 1, dredgingWay: '抓斗车' }
    expect(assignmentFault(infoOf({ ...assigned, planStartTime: '2026-02-02', planEndTime: '2026-02-01' }))).toBe(
      '预计完成时间不能早于开始时间',
    )
  })

  it('keeps stored problems, also those of a type that the user has named', () => {
    const well = { facitityType: '窨井', problemType: '窨井内部', detail: '偷排' }
    const own = { facitityType: '泵站', problemType: null, detail: '淤积' }
    // 泵站 is no type of the checklist, so it lands under 其他 and keeps its name as the typed value.
    // The result follows the checklist's order, hence the well comes first although it was stored
    // second, and the `null` group comes back as an empty string.
    expect(tickedProblems(checklistOf([own, well]))).toEqual([well, { ...own, problemType: '' }])
  })
})
