/*
 * Builds the report form for routine upkeep: one reactive form, the rows that show it, the checks,
 * and the body to send. The facility type decides which rows appear. The switches live in the form
 * as a list, and the body folds them into one JSON text.
 */
import { reactive } from 'vue'
import { nowAs } from '@/components/form/dates'
import { isBlank, withSeconds, type FormRow } from '@/components/form/formRows'
import type { Measured, UpkeepChecks } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'
import { roles } from '../vocabulary'
import { minuteOf, type Opening, type OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { deviceRows, nameOf, positionRow } from './sharedRows'

/**
 * Decides three things that must agree: the extra switch, the missing depth rows, and the dropped
 * demand for a measured depth, which the user would have no row to fill in.
 */
const isRainGauge = ({ facilityTypeName }: FacilityInfo) => facilityTypeName === 'RF'

const checkItems: [key: keyof UpkeepChecks, label: string][] = [
  ['bNormalElectricity', '电池正常'],
  ['bNormalSolarPower', '太阳能正常'],
  ['bNormalUltrasonicProbe', '超声波探头正常'],
  ['bNormalPressureProbe', '压力式探头正常'],
  ['bAccurateMonitoring', '监测准确'],
  ['bNormalSignal', '信号正常'],
  ['bNormalControlBox', '控制箱正常'],
  ['bHasWholeLook', '外观完整'],
  ['bHasnotConstruction', '附近无施工'],
]

/**
 * Each switch starts off, so an item the user leaves alone is sent as 0.
 */
const getInitFormValue = (facility: FacilityInfo) =>
  [...checkItems, ...(isRainGauge(facility) ? [['bCheckRainGauge', '雨量计检查'] as const] : [])].map(
    ([key, label]) => ({ key, label, value: false }),
  )

/** How far the measured depth is from the platform's, in metres. Nothing while one of them is missing. */
function depthDifference(measured: string, platform: Measured): string | undefined {
  // Number('') is 0, so an empty depth would pass as a real one without the blank test. '1.2'
  // against 1.5 gives '0.30', while the platform's '-' gives NaN and so nothing.
  const difference = Math.abs(Number(measured) - Number(platform))
  return isBlank(measured) || isBlank(platform) || Number.isNaN(difference) ? undefined : difference.toFixed(2)
}

/** Routine upkeep: done already when it is reported. */
export function formDailyMaintain(opening: Opening) {
  const { facility, user, now, endOfToday } = opening
  // For a rain gauge measureDate is sent as set here, since no row changes it.
  const form = reactive({
    ...nameOf(facility),
    reportPerson: user.name,
    reportPersonId: user.id,
    type: '日常巡检',
    date: minuteOf(now),
    measureDate: minuteOf(now),
    actualDepthWater: '',
    platformDepthWater: facility.waterLine?.dValue ?? '-',
    reportDescription: '',
    dynamicItems: getInitFormValue(facility),
  })
  type Form = typeof form
  // A function, so that the row and the body each work from the depth as it stands when they ask.
  const difference = () => depthDifference(form.actualDepthWater, form.platformDepthWater)

  const depthRows: FormRow<Form>[] = [
    { label: '实测水深', as: 'number', field: 'actualDepthWater', max: 20, placeholder: '单位（米）', required: true },
    { label: '测量时间', as: 'time', field: 'measureDate', latest: endOfToday, required: true },
    { label: '平台水深', text: 'platformDepthWater' },
    { label: '水深差值', text: () => difference() ?? '-' },
  ]

  return {
    form,
    rows: [
      ...deviceRows(opening),
      { label: '维护类型', text: 'type' },
      { label: '维护时间', as: 'time', field: 'date', latest: endOfToday },
      ...(isRainGauge(facility) ? [] : depthRows),
      ...form.dynamicItems.map(({ label }, at): FormRow<Form> => ({
        label,
        as: 'switch',
        field: 'value',
        // Finds the item by its position, so the list must keep its order and length once the rows
        // are built.
        of: ({ dynamicItems }) => dynamicItems[at]!,
      })),
      { label: '巡检详情', as: 'area', field: 'reportDescription', max: 100 },
      ...(opening.roles.includes(roles.maintainer) ? [positionRow(opening)] : []),
    ],
    checks: [
      ...photoChecks(0, opening),
      [({ actualDepthWater }) => !isRainGauge(facility) && !actualDepthWater, '请填写实测水深'],
      [({ measureDate }) => !measureDate, '请填写测量时间'],
    ],
    body() {
      // The list itself stays out of the body and travels as json, with 1 for on and 0 for off
      // under each key.
      const { dynamicItems, ...fields } = form
      return {
        ...fields,
        date: withSeconds(fields.date),
        depthDifferencer: difference(),
        reportDate: nowAs('second'),
        json: JSON.stringify(Object.fromEntries(dynamicItems.map(({ key, value }) => [key, value ? 1 : 0]))),
      }
    },
  } satisfies OrderForm<Form>
}
