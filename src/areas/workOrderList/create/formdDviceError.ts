/*
 * Builds the order of type 5: the fault type, the time and the remark, with a photo in each of
 * three groups. The first fault type is not stored here but leads over to the form of type 4
 * through switchTo; the other types are written into the form by the pick itself.
 */
import { reactive } from 'vue'
import { nowAs } from '@/components/form/dates'
import { withSeconds } from '@/components/form/formRows'
import { minuteOf, type Opening, type OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { faultRows, nameOf } from './sharedRows'

/**
 * Shared by the options and the comparison in pick, so that both keep the same wording.
 */
const anomaly = '监测异常'
const faultTypes = [
  anomaly,
  '探头故障',
  '电池故障',
  '信号异常',
  '设备迁移',
  '太阳能控制器故障',
  '设备主机故障',
  '施工破坏',
  '设备丢失',
]

/** A device is broken. */
export function formdDviceError(opening: Opening) {
  const { facility, user, now, endOfToday, switchTo } = opening
  const form = reactive({
    ...nameOf(facility),
    reportPerson: user.name,
    userId: user.id,
    reportPhone: user.phone,
    type: '',
    date: minuteOf(now),
    reportDescription: '',
  })

  return {
    form,
    rows: [
      { label: '故障时间', as: 'time', field: 'date', latest: endOfToday },
      {
        label: '故障类型',
        as: 'sheet',
        field: 'type',
        required: true,
        placeholder: '请选择故障类型',
        options: faultTypes,
        // Anomalies have a form of their own.
        pick: (type) => (type === anomaly ? switchTo(4) : void (form.type = type)),
      },
      ...faultRows(opening),
    ],
    checks: [
      [({ type }) => !type, '请选择故障类型'],
      [({ reportDescription }) => !reportDescription, '请输入备注信息'],
      ...photoChecks(5, opening),
    ],
    // reportDate is read from the clock at sending, whereas date began as the minute of the
    // opening.
    body: () => ({ ...form, date: withSeconds(form.date), reportDate: nowAs('second') }),
  } satisfies OrderForm<typeof form>
}
