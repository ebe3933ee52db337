/*
 * Checks what a working record turns into when it is saved, and what it becomes when a saved one
 * is opened again. Most tests open a record, enter answers through the shared helpers and look at
 * the body, often at a range of answers or at the list of file ids. Others feed stored rows, or a
 * body just made, back into open. The last two cover the marks for changed entries and the draft
 * kept in local storage.
 */
import { expect, test } from 'vitest'
import type { UnitRegulationRecord } from '../records'
import { generateDiffKey } from './changeMarks'
import { getInLocate, saveInLocate } from './draft'
import { keepStoredPhotos } from './openRecord'
import { answer, item, nearAndFar, open, unit, well } from './recordForTests'
import { saveBody } from './saveBody'
import type { WorkingRecord } from './workingRecord'

const body = (log: WorkingRecord, record?: Partial<UnitRegulationRecord>) =>
  saveBody(log, unit, record as UnitRegulationRecord | undefined, false)
/**
 * Stored rows may carry dictId as text or as a number, hence the conversion before comparing.
 */
const answersIn = (log: WorkingRecord, from: number, to: number) =>
  body(log).dictRlt!.filter(({ dictId }) => Number(dictId) >= from && Number(dictId) <= to)

test('a switch that is off, or hidden, sends nothing of what was entered under it', () => {
  const log = open(5)
  answer(log, 2624, true)
  answer(log, 2625, '1')
  // The third photo has no id yet, so it appears neither in the answer nor among the files:
  // 'an,af'.
  answer(log, 2627, [...nearAndFar('a'), { bizType: 'regulationOutliersFar' }])
  expect(answersIn(log, 2624, 2627)).toEqual([
    { dictId: 2624, result: true },
    { dictId: 2625, result: '1' },
    { dictId: 2627, result: 'an,af', groupCode: 0 },
  ])
  expect(body(log).lstFileUpload).toBe('an,af')

  // The first case turns the switch itself off, the second hides it through 2620.
  for (const [id, value] of [
    [2624, false],
    [2620, true],
  ] as const) {
    // Turned on again because the first round left it off. Otherwise the second round would pass
    // without testing visibility.
    answer(log, 2624, true)
    answer(log, id, value)
    expect([answersIn(log, 2624, 2627), body(log).lstFileUpload]).toEqual([[], ''])
  }
})

test('a new record names its signature, the photos of its active wells, and its scene photos', () => {
  // The well with isCancel 0 must vanish from the body together with its photo, although it gets
  // the same entries as the other.
  const log = open(5, { wsWellRlt: [well('gone', { isCancel: 0 }), well('w')] })
  for (const one of log.wsWellRlt) {
    Object.assign(one, { nh: '20', isColorSmelError: true, regWellRltColorSmelErrorNearImgs: [{ id: one.usid }] })
    // Its finding is not switched on, so this photo must stay out of the file list.
    one.regWellRltPrivateOrMixedNearImgs = [{ id: 'switched off' }]
    one.isColorSmelErrorChild![0]!.value = '北门'
  }
  Object.assign(log, { signature: { id: 'sign' }, regulationScene: [{ id: 'scene' }] })
  const { lstFileUpload, wsWellRlt, id, version } = body(log)
  // The order follows fileIds in saveBody: signature, wells, then scene. An id of '0' stands for a
  // record not stored yet.
  expect([id, version, lstFileUpload]).toEqual(['0', '5', 'sign,w,scene'])
  expect(wsWellRlt).toHaveLength(1)
  // Photo lists and description fields live only in the form. Their content travels as
  // uploadFileIds and as JSON text in extraContent.
  expect(Object.keys(wsWellRlt![0]!).filter((field) => /Imgs|Child/.test(field))).toEqual([])
  expect(JSON.parse(String(wsWellRlt![0]!.extraContent))[0]).toEqual({
    fieldName: 'isColorSmelError',
    label: '位置描述',
    value: '北门',
  })
})

test('saved wells are found in any group, and answers return to their groups with typed photos', () => {
  // The stored rows are awkward on purpose: 'moved' sits under another group than now, 'gone' is
  // no longer among the wells, group 1 comes before group 0, and codes and switches are partly
  // texts.
  const log = open(
    5,
    { ysWellRlt: [well('moved'), well('new')] },
    {
      wsWellRlt: [well('moved', { nh: '7', isPrivateOrMixed: 'true', isColorSmelError: 'false' }), well('gone')],
      dictRlt: [
        { dictId: '2661', result: '2' },
        { dictId: 2662, result: '南门', groupCode: '1' },
        { dictId: 2662, result: '北门', groupCode: '0' },
        { dictId: 2663, result: 'x', groupCode: 1, uploadFile: { regulationOutliersFar: [{ id: 'x' }] } },
      ],
    },
  )
  expect(log.wsWellRlt).toEqual([])
  expect(log.ysWellRlt).toMatchObject([
    { nh: '7', isPrivateOrMixed: true, isColorSmelError: false },
    { isYsspIrregular: true },
  ])
  expect([item(log, 2662, 0).value, item(log, 2662, 1).value]).toEqual(['北门', '南门'])
  // The photo takes its bizType from the key it was stored under in uploadFile.
  expect(item(log, 2663, 1).value).toMatchObject([{ id: 'x', bizType: 'regulationOutliersFar' }])
})

test('photos and signature are carried through a save while their lists cannot be fetched', () => {
  const record = {
    id: '7',
    lstFileUpload: 'a,b,sign',
    dictRlt: [
      { dictId: 105, result: 'true' },
      { dictId: 107, result: 'a,b' },
    ],
  }
  const log = open(3, {}, record)
  // No photo list has been handed over yet, so the ids known from the record are sent back
  // unchanged.
  expect(body(log, record).lstFileUpload).toBe('a,b,sign')
  // Once the list is there, it decides: a is not in it and drops out of answer 107.
  keepStoredPhotos(log, [{ id: 'b' }])
  expect(answersIn(log, 107, 107)).toEqual([{ dictId: 107, result: 'b' }])
})

test('version 1 keeps a 否 that its defaults would turn into 是, and version 2 a typed kind of defect', () => {
  const first = open(1)
  answer(first, 3, false)
  answer(first, 5, '2')
  // The body itself serves as the stored record, so the false sent for item 3 has to outweigh the
  // default on opening.
  const again = open(1, {}, body(first))
  expect([item(again, 3).checked, item(again, 5).checked]).toEqual([false, false])

  const second = open(
    2,
    {},
    {
      dictRlt: [
        { dictId: 58, result: 'true' },
        { dictId: 59, result: '错口' },
      ],
    },
  )
  // A stored text that is none of the choices opens as 其他 with the text beside it, and is saved as
  // that text again.
  expect(item(second, 59)).toMatchObject({ value: '其他', _value: '错口' })
  expect(answersIn(second, 59, 59)).toEqual([{ dictId: 59, result: '错口' }])
})

test('red marks go to what departs from a new record, but not to a count of 0 or an empty reading', () => {
  const wells = { wsWellRlt: [well('low'), well('empty')] }
  const dictRlt = [
    { dictId: 2661, result: '0' },
    { dictId: 2671, result: '2' },
  ]
  const log = open(5, wells, { dictRlt, wsWellRlt: [well('low', { nh: '4', isWellDepositJam: 'true' })] })
  // The marks come from comparing with a freshly opened record, so 2480 can be marked although no
  // stored answer names it.
  generateDiffKey(log, open(5).sections, wells)
  expect([item(log, 2480).isDiffChecked, item(log, 2661).isDiffValue, item(log, 2671).isDiffValue]).toEqual([
    true,
    false,
    true,
  ])
  expect(log.wsWellRlt.map((one) => [one.nhDiff, one.isWellDepositJamDiff])).toEqual([
    [true, true],
    [false, false],
  ])
})

test('the draft holds no addresses, and fits only its own unit and writer', () => {
  const log = open(5)
  answer(log, 2481, [{ id: 'p', url: '/file?token=secret' }])
  saveInLocate(log, unit)
  expect(localStorage.getItem('unitLog')).not.toContain('secret')
  // The photo comes back with its id alone; the url was left out when the draft was written.
  expect(getInLocate(open(5), unit)!.chartSituation![0]!.optionList[0]!.value).toEqual([{ id: 'p' }])
  expect(getInLocate(open(5), { ...unit, id: 'other' })).toBeUndefined()
  expect(getInLocate(open(5), unit, 'colleague')).toBeUndefined()
})
