/*
 * Builds the order of type 1 from an opening: a reactive form, the rows that edit it, the checks
 * that hold it back and the body to send. Rows and checks name the form's fields by key, so a
 * renamed field has to change in all of them. The texts are checked before the photo.
 */
import { reactive } from 'vue'
import { isBlank, withSeconds } from '@/components/form/formRows'
import type { Opening, OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { deviceRows, nameOf, roleTagOf } from './sharedRows'

/** A device is to be moved for good. */
export function formDeviceMove(opening: Opening) {
  const { facility, user, now } = opening
  const form = reactive({
    ...nameOf(facility),
    applyPerson: user.name,
    applyPersonId: user.id,
    address: '',
    destination: '',
    date: '',
    reason: '',
    description: '',
  })

  return {
    form,
    rows: [
      ...deviceRows(opening),
      { label: '现地址', as: 'text', field: 'address', max: 30, required: true },
      { label: '拟迁移地址', as: 'text', field: 'destination', max: 30, required: true },
      { label: '迁移时间', as: 'time', field: 'date', earliest: now },
      {
        label: '迁移原因',
        as: 'radio',
        field: 'reason',
        options: ['现场施工', '监测原因', '考核原因'],
        required: true,
      },
      { label: '是否考核点', text: () => (Number(facility.checkPoint) === 2 ? '是' : '否') },
      { label: '申请人', text: 'applyPerson' },
      { label: '描述', as: 'area', field: 'description', max: 100 },
    ],
    checks: [
      [({ address }) => isBlank(address), '请填写现地址'],
      [({ destination }) => isBlank(destination), '请填写拟迁移地址'],
      [({ reason }) => isBlank(reason), '请选择迁移原因'],
      ...photoChecks(1, opening),
    ],
    // The seconds go into the copy, so the form keeps the minute that was picked. roleTag has no
    // field in the form and is worked out at sending.
    body: () => ({ ...form, date: withSeconds(form.date), roleTag: roleTagOf(opening) }),
  } satisfies OrderForm<typeof form>
}
