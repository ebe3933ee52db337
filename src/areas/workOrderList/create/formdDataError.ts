/*
 * Builds the order of type 4 from two tables: what can be measured, and a string of letters per
 * kind of anomaly that says which measurements it wants. Picking a kind replaces the measurement
 * entries in the reactive form. Rows and checks read the flags from those entries when they are
 * called, so they follow the pick, and the body sends just the values.
 */
import { reactive } from 'vue'
import { nowAs } from '@/components/form/dates'
import { isBlank, withSeconds, type Check } from '@/components/form/formRows'
import { minuteOf, type Opening, type OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { faultRows, nameOf } from './sharedRows'

const inMetres = { as: 'number', max: 20, placeholder: '单位（米）' } as const
/** Near the river they lie below zero, and the number keys of some phones have no minus. */
const elevation = { ...inMetres, as: 'text' } as const

/** What can be measured at the device, in the order of the form. */
const measurements = {
  rightValue: { label: '实测水深', ...inMetres },
  systemValue: { label: '系统水深', ...inMetres },
  waterDistance: { label: '水面到超声波探头底部距离', ...inMetres },
  wellDistance: { label: '井盖到超声波探头底部距离', ...inMetres },
  wellDepth: { label: '实测井深', ...inMetres },
  elevation: { label: '地面高程', ...elevation },
  wellHeight: { label: '井底高程', ...elevation },
  heightSource: { label: '高程数据来源', as: 'radio', options: ['GIS', 'CAD', '其他'] },
  correctAddress: { label: '正确地址', as: 'text', max: 20 },
} as const

type Name = keyof typeof measurements
/**
 * Their order ties the two tables together: the letter at position n belongs to the n-th name. A
 * measurement inserted above needs a letter at the same place in every string. In 'RRVVRVVRH' the
 * fifth letter makes wellDepth required.
 */
const names = Object.keys(measurements) as Name[]

/** What each kind of anomaly asks for, in the order above: Required, Visible, Hidden. */
const anomalies: Record<string, string> = {
  数据与实测不符: 'RRVVRVVRH',
  长期不变: 'VVVVVVVVH',
  短时间波动较大: 'VVVVVVVVH',
  监测值为0: 'VVVVVVVVH',
  超过可测量范围: 'RRVVVVVVH',
  基础数据错误: 'HHRRRRRRH',
  地址与系统不匹配: 'HHHHVVVVR',
}

/** The measurements of a kind of anomaly, all still to be made. Before one is chosen there are none. */
const emptyMeasurements = (anomaly = '') =>
  Object.fromEntries(
    names.map((name, at) => {
      // An unknown or empty kind has no letters and gives H for every name, so nothing is shown or
      // asked for. With 'HHRRRRRRH' position 0 is hidden and position 2 is both shown and
      // required.
      const mark = anomalies[anomaly]?.[at] ?? 'H'
      return [name, { value: '', required: mark === 'R', visible: mark !== 'H' }]
    }),
  ) as Record<Name, { value: string; required: boolean; visible: boolean }>

/** A device tells something that cannot be true. */
export function formdDataError(opening: Opening) {
  const { facility, user, now, endOfToday, switchTo, switched } = opening
  const item = facility.facilityTypeName === 'WD' ? '液位' : '雨量'
  const form = reactive({
    ...nameOf(facility),
    reportPerson: user.name,
    userId: user.id,
    reportPhone: user.phone,
    errorDate: minuteOf(now),
    pageOption: switched ? '监测异常' : '',
    errorType: '',
    errorItem: item,
    reportDescription: '',
    ...emptyMeasurements(),
  })
  type Form = typeof form

  return {
    form,
    rows: [
      { label: '故障时间', as: 'time', field: 'errorDate', latest: endOfToday },
      {
        label: '故障类型',
        as: 'sheet',
        field: 'pageOption',
        placeholder: '请选择故障类型',
        options: ['监测异常', '设备故障'],
        pick: (option) => switchTo(option === '设备故障' ? 5 : 4),
      },
      {
        label: '异常类型',
        as: 'sheet',
        field: 'errorType',
        required: true,
        placeholder: '请选择异常类型',
        options: Object.keys(anomalies),
        // The flags must change together with errorType, and the new entries also drop the values
        // typed for the former kind.
        pick: (errorType) => void Object.assign(form, { errorType }, emptyMeasurements(errorType)),
      },
      { label: '监测项', as: 'radio', field: 'errorItem', options: [item], required: true },
      ...names.map((name) => ({
        ...measurements[name],
        field: 'value' as const,
        // Looks the entry up by name at each call, since a pick puts new objects in the form.
        of: (filled: Form) => filled[name],
        required: (filled: Form) => filled[name].required,
        shown: (filled: Form) => filled[name].visible,
      })),
      ...faultRows(opening),
    ],
    checks: [
      [({ errorType }) => !errorType, '请选择异常类型'],
      [({ errorItem }) => !errorItem, '请选择监测项'],
      [({ reportDescription }) => !reportDescription, '请输入备注信息'],
      ...names.map((name): Check<Form> => [
        (filled) => filled[name].required && isBlank(filled[name].value),
        `请填写${measurements[name].label}`,
      ]),
      ...photoChecks(4, opening),
    ],
    // The values must be spread after the form, to replace each entry of value and flags by its
    // plain text.
    body: () => ({
      ...form,
      ...(Object.fromEntries(names.map((name) => [name, form[name].value])) as Record<Name, string>),
      errorDate: withSeconds(form.errorDate),
      reportDate: nowAs('second'),
    }),
  } satisfies OrderForm<Form>
}
