/*
 * Builds the order of type 2, with a form prefilled from the facility and the user, its rows, one
 * check and a body. Neither the times nor the phone number are checked, so a single photo is
 * enough to send it.
 */
import { reactive } from 'vue'
import { withSeconds } from '@/components/form/formRows'
import type { Opening, OrderForm } from './opening'
import { photoChecks } from './photoGroups'
import { deviceRows, nameOf, roleTagOf } from './sharedRows'

/** A device is to be taken down for a while. */
export function formDeviceTakeDown(opening: Opening) {
  const { facility, user, now } = opening
  const form = reactive({
    ...nameOf(facility),
    applyPerson: user.name,
    applyPersonId: user.id,
    applyPersonPhone: user.phone ?? '',
    applyDate: '',
    resumeDate: '',
    description: '',
  })

  return {
    form,
    rows: [
      ...deviceRows(opening),
      { label: '申请时间', as: 'time', field: 'applyDate', earliest: now },
      { label: '拟恢复时间', as: 'time', field: 'resumeDate', earliest: now },
      { label: '申请人电话', as: 'phone', field: 'applyPersonPhone', placeholder: '申请人联系方式' },
      { label: '描述', as: 'area', field: 'description', max: 100 },
    ],
    checks: photoChecks(2, opening),
    // Times nobody picked go out as empty texts; withSeconds completes the others, as 08:00 to
    // 08:00:00.
    body: () => ({
      ...form,
      applyDate: withSeconds(form.applyDate),
      resumeDate: withSeconds(form.resumeDate),
      roleTag: roleTagOf(opening),
    }),
  } satisfies OrderForm<typeof form>
}
