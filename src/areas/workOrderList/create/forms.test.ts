/*
 * Tests the forms as plain objects, without mounting a component. begin starts one from a complete
 * opening and works it as a user would: filling fields, picking options, reading the shown labels
 * and the first fault. The clock stands five minutes after the opening, which tells a time taken
 * at the opening from one taken at sending.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { firstFault } from '@/components/form/formRows'
import { textOf, type ViewRow } from '@/components/form/viewRows'
import type { OrderType } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'
import { forms } from './forms'
import type { Opening } from './opening'

const photo = { url: 'blob:1', file: new Blob() }
const gauge: FacilityInfo = { name: '滨江1号井', oldName: 'WD-001', facilityTypeName: 'WD', waterLine: { dValue: 1.2 } }

/** Ten o'clock, and a photo in every group. */
const opening = (given: Partial<Opening> = {}): Opening => ({
  facility: gauge,
  user: { id: '14', name: '曾慧', phone: '13800000014' },
  roles: ['sub-facility-admin'],
  now: '2024-05-06 10:00:00',
  endOfToday: '2024-05-06 23:59:59',
  uploadPicData: { imgList: [photo], imgList2: [photo], imgList3: [photo] },
  phone: {},
  switchTo: () => {},
  switched: false,
  ...given,
})

type Given = Record<string, unknown>

/**
 * Gives a test its handle on one new form. fill writes straight into the form and goes past a
 * row's pick, so a test that needs the measurements of an anomaly has to use pick instead.
 */
const begin = (type: OrderType, given?: Partial<Opening>) => {
  const { form, rows, checks, body } = forms[type](opening(given))
  const row = (label: string) => rows.find((one) => one.label === label)!
  return {
    form,
    body,
    fill: (fields: Given) => void Object.assign(form, fields),
    // A row without a shown function counts as shown.
    shown: () => rows.filter(({ shown }) => shown?.(form) ?? true).map(({ label }) => label),
    text: (label: string) => textOf(row(label) as ViewRow<object>, form),
    pick: (label: string, option: string) => (row(label) as { pick: (option: string) => void }).pick(option),
    fault: () => firstFault(checks, form),
  }
}

beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-05-06T10:05:00') }))
afterEach(() => void vi.useRealTimers())

/** What the user is told one after another who mends just that each time, photos as well. */
const hurdles: [type: OrderType, faults: (string | [words: string, mended: Given])[]][] = [
  [0, ['请选择周边环境图片', '请选择实测图片', '请选择井内图片', ['请填写实测水深', { actualDepthWater: '1' }]]],
  [
    1,
    [
      ['请填写现地址', { address: '滨江路1号' }],
      ['请填写拟迁移地址', { destination: '滨江路9号' }],
      ['请选择迁移原因', { reason: '现场施工' }],
      '请选择现场图片',
    ],
  ],
  [2, ['请选择现场图片']],
  [3, ['请选择现场图片', ['请填写协助内容', { content: '开井' }], ['请选择协助单位', { unit: '设备管理员' }]]],
  [
    4,
    [
      ['请选择异常类型', { errorType: '长期不变' }],
      ['请输入备注信息', { reportDescription: ' ' }],
      '请选择周边环境图片',
      '请选择实测图片',
      '请选择井内图片',
    ],
  ],
  [
    5,
    [
      ['请选择故障类型', { type: '电池故障' }],
      ['请输入备注信息', { reportDescription: '电压低' }],
      '请选择周边环境图片',
      '请选择实测图片',
      '请选择井内图片',
    ],
  ],
]

// Each round expects the first fault and mends that alone, so a check out of order fails at once.
// A fault given as a plain string stands for a photo: flat() leaves mended undefined, and a photo
// goes into the first group that is still empty. The groups are changed in place because the
// checks read them from the opening at every call.
test.each(hurdles)('type %i says what is missing in its order', (type, faults) => {
  const uploadPicData: Opening['uploadPicData'] = { imgList: [], imgList2: [], imgList3: [] }
  const { fault, fill } = begin(type, { uploadPicData })
  for (const hurdle of faults) {
    const [words, mended] = [hurdle].flat() as [string, Given?]
    expect(fault()).toBe(words)
    if (mended) fill(mended)
    else
      Object.values(uploadPicData)
        .find((group) => !group.length)!
        .push(photo)
  }
  expect(fault()).toBeUndefined()
})

describe('upkeep', () => {
  test.each([
    [1.2, '1.5', '0.30'],
    ['2', '1.5', '0.50'],
    [1.2, '', '-'],
    [1.2, '1.5米', '-'],
    [undefined, '1.5', '-'],
  ])('with %s on the platform and %s measured, the difference is %s', (dValue, actualDepthWater, difference) => {
    // The first two cases show that the sign is dropped: 1.2 against 1.5 gives 0.30, and 2 against
    // 1.5 gives 0.50. A missing or unreadable number on either side gives a dash.
    const { fill, text } = begin(0, { facility: { ...gauge, waterLine: { dValue } } })
    fill({ actualDepthWater })
    expect(text('水深差值')).toBe(difference)
  })

  test('a rain gauge has no water to measure, and one thing more to check', () => {
    const { fault, shown, body, form } = begin(0, { facility: { facilityTypeName: 'RF' } })
    expect(fault()).toBeUndefined()
    expect(shown()).toContain('雨量计检查')
    expect(shown()).not.toContain('实测水深')
    ;(form as { dynamicItems: { value: boolean }[] }).dynamicItems[9]!.value = true
    // The ticks travel as JSON text, a ticked item as 1 and an unticked one as 0.
    expect(Object.entries(JSON.parse(body().json as string))).toEqual(
      expect.arrayContaining([
        ['bNormalElectricity', 0],
        ['bCheckRainGauge', 1],
      ]),
    )
  })
})

describe('an anomaly', () => {
  const depths = ['实测水深', '系统水深']
  const distances = ['水面到超声波探头底部距离', '井盖到超声波探头底部距离']
  const heights = ['地面高程', '井底高程']
  const source = '高程数据来源'
  // Kept in the order of the form, since the lists are compared with their order; slice(2) leaves
  // out the two depths.
  const all = [...depths, ...distances, '实测井深', ...heights, source]

  test.each([
    ['数据与实测不符', all, [...depths, '实测井深', source]],
    ['长期不变', all, []],
    ['短时间波动较大', all, []],
    ['监测值为0', all, []],
    ['超过可测量范围', all, depths],
    ['基础数据错误', all.slice(2), all.slice(2)],
    ['地址与系统不匹配', ['实测井深', ...heights, source, '正确地址'], ['正确地址']],
  ])('%s asks for its measurements', (errorType, visible, required) => {
    const { pick, shown, fault, form, fill } = begin(4)
    fill({ reportDescription: '读数不对' })
    pick('异常类型', errorType)
    expect(shown().filter((label) => [...all, '正确地址'].includes(label))).toEqual(visible)
    const asked: string[] = []
    // Mends one missing measurement per round until no fault is left. Plain fields such as the
    // remark have no required flag and are passed over. A fault from anywhere else would leave
    // find without a result and throw, not loop for ever.
    for (let words = fault(); words; words = fault()) {
      asked.push(words)
      const missing = Object.values(form as Record<string, { value?: string; required?: boolean }>)
      missing.find((one) => one?.required && !one.value)!.value = '1'
    }
    expect(asked).toEqual(required.map((label) => `请填写${label}`))
  })

  test('another kind of anomaly begins its measurements anew, and only their values are sent', () => {
    const { pick, form, body } = begin(4)
    pick('异常类型', '长期不变')
    ;(form as { wellDepth: { value: string } }).wellDepth.value = '3.2'
    expect(body()).toMatchObject({ errorType: '长期不变', wellDepth: '3.2', correctAddress: '' })
    // The pick makes new entries, so the 3.2 typed before is gone.
    pick('异常类型', '监测值为0')
    expect(body()).toMatchObject({ errorType: '监测值为0', wellDepth: '' })
  })
})

test.each([
  [[], null],
  [['facility-maintainer'], 0],
  [['sub-facility-admin', 'facility-maintainer'], 1],
  [['facility-admin', 'facility-maintainer'], 2],
])('who holds %j asks for a move as %s', (roles, roleTag) => {
  // The maintainer's 0 gives way to either admin role held beside it; with no role the tag is
  // null.
  expect(begin(1, { roles }).body()).toMatchObject({ roleTag })
})

test('times go out with seconds where the server wants them, and empty where none was picked', () => {
  const now = '2024-05-06 10:00:00'
  const reportDate = '2024-05-06 10:05:00'
  // date gains its seconds while measureDate keeps to the minute; reportDate shows 10:05, the
  // clock at sending.
  expect(begin(0).body()).toMatchObject({ date: now, measureDate: '2024-05-06 10:00', reportDate })
  expect(begin(4).body()).toMatchObject({ errorDate: now, reportDate })
  expect(begin(5).body()).toMatchObject({ date: now, reportDate })
  const takeDown = begin(2)
  takeDown.fill({ resumeDate: '2024-06-01 08:00' })
  expect(takeDown.body()).toMatchObject({ applyDate: '', resumeDate: '2024-06-01 08:00:00' })
})
