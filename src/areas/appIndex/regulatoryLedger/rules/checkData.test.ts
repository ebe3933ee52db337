/*
 * Pins the one message that a record gets when something is missing, by version, well group and
 * check item. The tests open a record through the helpers, lay a few answers over it and compare
 * the text, where undefined means that nothing is missing. Two of them go further: one asks
 * `submitFault` about version 1, the other feeds the traces of `generatorTrace` into `checkData`.
 */
import { expect, test } from 'vitest'
import { submitFault } from '../layout'
import type { WellGroup } from '../records'
import { checkData } from './checkData'
import { answer, nearAndFar, open, unit, well } from './recordForTests'
import { endAt, generatorTrace } from './traceEnds'
import type { Version } from './versions'
import type { WorkingRecord } from './workingRecord'

/**
 * With an empty map no well has a pending end, so the trace rule stays silent in these cases.
 */
const check = (log: WorkingRecord) => checkData(log, new Map())
const photo = [{ id: 'p' }]
const photographed = {
  regWellRltNHErrorImgs: photo,
  regWellRltNHMixedErrorNearImgs: photo,
  regWellRltNHMixedErrorFarImgs: photo,
}
/**
 * A water content of '0' counts as filled in, which keeps the water rule out of the cases about
 * ammonia.
 */
const measured = (nh: string, more?: object) => ({ nh, waterContent: '0', ...more })

// The sewage readings sit at the limits: 45 passes in version 5 and 4.9 does not, 10 passes in
// version 3 and 9.9 does not. With its photos in place, 46 needs no location text, while 4 still
// does. A rain well without water passes even at 99.
test.each<[Version, WellGroup, object, string | undefined]>([
  [5, 'wsWellRlt', {}, '污水检测井2-氨氮浓度不能为空，若无，请填写0'],
  [5, 'wsWellRlt', { nh: '5' }, '污水检测井2-水量不能为空，若无，请填写0'],
  [5, 'wsWellRlt', measured('45'), undefined],
  [5, 'wsWellRlt', measured('4.9', { mixedErrorInfo: '0' }), '污水检测井2-发现错混接不能为空'],
  [5, 'wsWellRlt', measured('0', { mixedErrorInfo: '1' }), '污水检测井2-存在氨氮浓度异常，对比试纸照片不能为空'],
  [
    5,
    'wsWellRlt',
    measured('4', { mixedErrorInfo: '1', ...photographed }),
    '污水检测井2-存在氨氮浓度异常，位置描述不能为空',
  ],
  [5, 'wsWellRlt', measured('46', { mixedErrorInfo: '1', ...photographed }), undefined],
  [5, 'ysWellRlt', { nh: '99' }, undefined],
  [5, 'ysWellRlt', { isSunnyWater: true }, '雨水检测井2-存在晴天井内有水，现场图片近景图不能为空'],
  [
    5,
    'ysWellRlt',
    { isWellDepositJam: true, regWellRltWellDepositJamNearImgs: photo, regWellRltWellDepositJamFarImgs: [{}] },
    '雨水检测井2-存在井内部堵塞淤积，现场图片远景图不能为空',
  ],
  [5, 'hsWellRlt', measured('100'), undefined],
  [4, 'hsWellRlt', measured('100', { isSunnyWater: true }), '合流接驳井2-存在氨氮浓度异常，对比试纸照片不能为空'],
  [4, 'hsWellRlt', { isPrivateOrMixed: true }, '合流接驳井2-存在私接，现场图片近景图不能为空'],
  [3, 'wsWellRlt', measured('10'), undefined],
  [
    3,
    'wsWellRlt',
    measured('9.9', { mixedErrorInfo: '1', nhImgs: photo }),
    '污水接驳井2-存在氨氮浓度异常，错混接图片不能为空',
  ],
  [3, 'ysWellRlt', { isPrivateOrMixed: true }, undefined],
  [3, 'hsWellRlt', measured('1', { isPrivateOrMixed: true }), '合流接驳井2-存在私接，现场图片不能为空'],
])('version %i, %s behind a cancelled one, with %j: %s', (version, group, entered, message) => {
  // The cancelled well is not checked but keeps its number, so the messages speak of well 2.
  const log = open(version, { [group]: [well('gone', { isCancel: 0 }), well('w')] })
  Object.assign(log[group][1]!, entered)
  expect(check(log)).toBe(message)
})

const ground = '地面检查-是否存在地面积水-数量'

// 2712 passes without an answer below it because its own switch, 2710, is off and hides it. 2711
// is a volume and may be 312.5. In version 3, '03' gets through the count rules, so the message
// moves on to the photo.
test.each<[Version, Record<number, Parameters<typeof answer>[2]>, string | undefined]>([
  [5, { 2480: false }, '[运行图情况-排水运行图是否与现场一致-现场图片]图片不能为空'],
  [5, { 2483: false }, '[达标创建情况-权属人信息是否与备案一致-不一致理由]不能为空'],
  [4, { 1520: false }, '[达标创建情况-不一致理由]不能为空'],
  [5, { 2660: true }, `[${ground}]需填写大于0的整数`],
  [5, { 2660: true, 2661: '-1' }, `[${ground}]需填写大于0的整数`],
  [5, { 2660: true, 2661: '1.5' }, `[${ground}]需填写大于0的整数`],
  [5, { 2660: true, 2661: '201' }, `[${ground}]不能超过200处`],
  [5, { 2660: true, 2661: '1' }, `[${ground}-位置]不能为空`],
  [
    5,
    { 2660: true, 2661: '1', 2662: '北门', 2663: nearAndFar('a').slice(1) },
    `[${ground}-现场图片]近景图、远景图都不能为空`,
  ],
  [5, { 2660: true, 2661: '1', 2662: '北门', 2663: nearAndFar('a') }, undefined],
  [5, { 2710: true, 2711: '312.5' }, undefined],
  [5, { 2712: true }, undefined],
  [3, { 118: false }, '[化粪池检查-是否有清疏记录-具体内容]不能为空'],
  [3, { 105: true, 106: '1.5' }, '[地面检查-是否存在积水-具体内容]请输入整数'],
  [3, { 105: true, 106: '03' }, '[地面检查-是否存在积水-现场图片]不能为空'],
])('version %i with %j: %s', (version, answers, message) => {
  const log = open(version)
  // Integer keys are listed in ascending order, so here a switch is answered before its count, and
  // the count before the details of its places.
  for (const [id, value] of Object.entries(answers)) answer(log, Number(id), value)
  expect(check(log)).toBe(message)
})

test('the persons come first, and the phone that counts is the one entered on the record', () => {
  // This well has no reading either, so the expected message also proves that persons are judged
  // before wells.
  const log = open(5, { wsWellRlt: [well('w')] })
  log.pzSupervisorTel = ''
  expect(check(log)).toBe('[达标创建情况]请补全四人信息')
})

test('the first versions ask for what their form marks as required', () => {
  const log = open(1, { ysWellRlt: [well('w', { dsize: 300 })] })
  const fault = () => submitFault({ log, unit, view: false }, new Map())
  expect(fault()).toBe('[雨水接驳井1-氨氮浓度（mg/L）]不能为空')
  // Nothing but the weather changes here, and that alone lifts the demand for the reading.
  log.weather = '晴天'
  expect(fault()).toBeUndefined()
})

test('an abnormal end blocks every well that reaches it, until it is confirmed', () => {
  const log = open(5, { ysWellRlt: [well('r')], wsWellRlt: [well('s'), well('i', { sort: '污水' }), well('untraced')] })
  // The rain and the sewage well share these ends. The outlet O is pending for the sewage well
  // only, D for both and F for neither, and the null is passed over.
  const endPoint = [
    { layerId: '排放口（畅通）', usid: 'O' },
    null,
    { layerId: '窨井', subtype: '拍门井', usid: 'F' },
    { layerId: '窨井', usid: 'D' },
  ]
  // Well 'i' has an entry without a result and is pending itself. 'untraced' has no entry at all
  // and nothing pending.
  const analysis = [
    { usid: 'r', mapAnalyzeResult: { endPoint } },
    { usid: 's', mapAnalyzeResult: { endPoint } },
    { usid: 'i' },
  ]
  const traced = (...confirmed: string[]) => generatorTrace(log, { result: { analysis } }, confirmed)
  const pending = (...confirmed: string[]) =>
    [...traced(...confirmed).values()].map((trace) => trace.pointTraceWarnNeedDeal.map(({ usid }) => usid))

  expect(pending()).toEqual([['D'], ['O', 'D'], ['i'], []])
  expect(pending('D')).toEqual([[], ['O'], ['i'], []])
  // Confirming D frees the rain well, but the sewage well still has O. Its empty readings would be
  // faults too, yet the trace comes first.
  expect(checkData(log, traced('D'))).toBe('污水检测井1还有追溯异常未处理')
  expect(endAt(traced().get('i')!, 0)).toMatchObject({ name: '污水检测井', state: '异常', counter: '1/1' })
  expect(endAt(traced().get('r')!, 2)).toMatchObject({ name: '窨井-拍门井', state: '正常', counter: '2/2' })
})
