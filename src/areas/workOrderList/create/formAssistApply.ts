/*
 * Builds the form for requesting help with a device: values prefilled from facility and user, the
 * rows that edit them, the checks with their messages, and the body to send. Rows, checks and body
 * all work on the same field names, so a renamed field has to change in each of them.
 */
import { reactive } from 'vue'
import { isBlank, withSeconds } from '@/components/form/formRows'
import type { Opening, OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { deviceRows, nameOf } from './sharedRows'

/** Somebody needs help with a device. */
export function formAssistApply(opening: Opening) {
  const { facility, user, now } = opening
  const form = reactive({
    ...nameOf(facility),
    reportPerson: user.name,
    reportPersonId: user.id,
    content: '',
    date: '',
    unit: '',
    reportDescription: '',
  })

  return {
    form,
    rows: [
      ...deviceRows(opening),
      { label: '协助时间', as: 'time', field: 'date', earliest: now },
      { label: '协助内容', as: 'text', field: 'content', max: 20, required: true },
      {
        label: '协助单位',
        as: 'sheet',
        field: 'unit',
        required: true,
        placeholder: '请选择协助单位',
        options: ['分公司运营部', '设备管理员'],
      },
      { label: '描述', as: 'area', field: 'reportDescription', max: 100 },
    ],
    checks: [
      ...photoChecks(3, opening),
      [({ content }) => isBlank(content), '请填写协助内容'],
      [({ unit }) => !unit, '请选择协助单位'],
    ],
    // Copies the form at the moment of the call, so the body holds the latest entries and the form
    // keeps its own date text.
    body: () => ({ ...form, date: withSeconds(form.date) }),
  } satisfies OrderForm<typeof form>
}
