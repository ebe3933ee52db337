/*
 * Tests the life of a check-in without a screen: built new or from a stored report, checked,
 * turned into what is sent, and shown again as lines of text. A last test covers the areas and
 * periods of the statistics. The cases start from the shared `latest` report or from `filled`, and
 * change only what they are about.
 */
import { expect, it } from 'vitest'
import { textOf } from '@/components/form/viewRows'
import {
  checkData,
  droppedPhotos,
  editedCheckIn,
  getProblemPicLabel,
  getWaterMarkStr,
  newCheckIn,
  saveOf,
  type CheckInForm,
} from './checkIn'
import { checkInRows } from './checkInRows'
import type { SitePatrolReport } from './siteService'
import { periodOf, scopeOf } from './statistics'

const latest = {
  ...{ id: 4, checkSituation: '正常', measure: '提醒', permissionState: 1, permitValidityDay: '2030-01-01' },
  ...{ siteWorkPermission: [{ id: 'p' }], siteWorkPatrolNotification: [{ id: 'n' }], siteWorkInside: [{ id: 'old' }] },
}
/**
 * Answers a form that passes `checkData`: `latest` brings the two required papers and the texts,
 * and the two photos pushed here are the others that a site without wells needs.
 */
function filled(changes: Partial<CheckInForm> = {}) {
  const form = newCheckIn(0, latest)
  form.photos.siteWorkAppearance.push({ id: 'a' })
  form.photos.siteWorkInside.push({ id: 'i' })
  return { ...form, ...changes }
}
const dictionary = ['覆盖井盖', '偷排泥浆', '其他'].map((text, at) => ({ text, value: `v${at}` }))

// Each case puts its changes over the valid form, and `undefined` means no fault. The second case
// has two faults, a blank 'wsNh' and a blank 'measure', and so fixes which one is told first.
it.each<[Partial<CheckInForm>, string | undefined]>([
  [{ isWsDischarge: 1, wsNh: '0' }, undefined],
  [{ isWsDischarge: 1, measure: '' }, '[[在建工地有无污水排放] [氨氮]] 不能为空'],
  [{ isPolicyExtraPs: 1, nh: '-1' }, '[氨氮] 必须是大于等于0的数字'],
  [{ asksProgress: true }, '[区进展情况] 不能为空'],
  [{ isillegallyPs: 1 }, '[违法类型] 不能为空'],
  [{ isillegallyPs: 1, types: ['偷排泥浆', '其他'] }, '[违法类型] [其他] 不能为空'],
  [{ isillegallyPs: 1, types: ['偷排泥浆'] }, '[违法类型] [偷排流量] 不能为空'],
  [{ isillegallyPs: 1, types: ['覆盖井盖'], wells: 3 }, '[接驳井外部照片] 不能为空'],
  [{ isillegallyPs: 1, types: ['覆盖井盖'] }, '[存在问题照片] 不能为空，且至少上传两张'],
])('checks %j', (changes, message) => expect(checkData(filled(changes))).toBe(message))

it('sends copied papers apart, and types in the order of the dictionary', () => {
  // Ticked as 其他, then 偷排泥浆, yet sent as 'v1,v2', since the dictionary sets the order.
  const form = filled({ isillegallyPs: 1, types: ['其他', '偷排泥浆'], illegalTypeOther: '油污', wsWaterYield: '3' })
  expect(saveOf(form, 's', dictionary)).toMatchObject({
    id: 0,
    lstCopyFileId: 'p,n',
    lstFileUpload: 'a,i',
    illegalType: 'v1,v2',
  })
  expect(getProblemPicLabel(form)).toBe('存在问题照片（偷排泥浆,其他: 油污, 至少两张）')
  expect(getWaterMarkStr(form)).toBe('存在问题照片：偷排泥浆,其他(油污)')
  // With the switch off the types go out blank, but the yield stays '3' because 偷排泥浆 is still
  // ticked in the form.
  expect(saveOf({ ...form, isillegallyPs: 0 }, 's', dictionary)).toMatchObject({
    illegalType: '',
    isReform: '',
    illegalTypeOther: '',
    wsWaterYield: '3',
  })
})

it('reopens a check-in with "其他" once, and its photos as its own', () => {
  const form = editedCheckIn(0, {
    ...latest,
    isillegallyPs: 1,
    illegalTypeStr: '覆盖井盖,其他',
    illegalTypeOther: '油污',
  })
  // 其他 comes in twice, from the stored texts and because 油污 is filled in, and must be ticked once.
  expect(form.types).toEqual(['覆盖井盖', '其他'])
  expect(saveOf(form, 's', dictionary)).toMatchObject({ id: 4, lstCopyFileId: '', lstFileUpload: 'p,n,old' })
})

it('keeps the file of a photo that is taken out of a stored check-in until that is saved', () => {
  const form = editedCheckIn(0, latest)
  expect(form.photos.siteWorkInside.pop()).toMatchObject({ id: 'old', isNotDelete: true })
  expect(droppedPhotos(form, latest)).toEqual(['old'])
  expect(droppedPhotos(newCheckIn(0, latest))).toEqual([])
})

it('shows an old check-in with the lines that it has', () => {
  const old: SitePatrolReport = { id: 1, isillegallyPs: 0, wsWaterYield: '0' }
  // Fields that are absent hide their lines, except those without a `shown` rule. The first four
  // lines, cut off below, are time, person, situation and measure.
  const lines = checkInRows.filter(({ shown }) => shown?.(old) ?? true).map((row) => row.label + textOf(row, old))
  expect(lines.slice(4)).toEqual([
    '是否办理建筑类排水许可是',
    '是否存在违法排水否',
    '违法类型/',
    '偷排流量（m3/d）0',
    '是否已整改/',
  ])
})

it('asks for all offered areas when none is chosen, and for a year up to today', () => {
  expect(scopeOf('南区分公司', [], '公司本部')).toEqual({
    statWay: '按分区',
    statAreas: '南区片区1,南区片区2,南区片区3,南区片区4',
  })
  expect(scopeOf('按分公司', [], '东区分公司').statAreas).toBe('东区分公司')
  // A past year runs to its last day, the current one only to the given day.
  expect(['2025', '2026'].map((year) => periodOf(year, '2026-03-02').endTime)).toEqual(['2025-12-31', '2026-03-02'])
})
