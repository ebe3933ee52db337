import type { FormRow } from '@/components/form/formRows'
import type { OrderContent } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'
import { roles } from '../vocabulary'
import type { Opening } from './opening'

/** What the forms have in common: lines, and fields that the user does not fill in. */

export const deviceRows = ({ facility }: Opening): FormRow<object>[] => [
  { label: '设备名', text: () => facility.name },
  { label: '原设备名', text: () => facility.oldName },
]

export const positionRow = ({ phone }: Opening): FormRow<object> => ({
  label: '当前位置',
  text: () => phone.fix?.address,
})

interface FaultReport {
  reportPhone?: string
  reportDescription: string
}

/** Whom a fault is for, who tells of it, and what they say. */
export const faultRows = (opening: Opening): FormRow<FaultReport>[] => [
  { label: '运维单位', text: () => opening.facility.devOps },
  { label: '联系人', text: () => opening.facility.manager },
  { label: '上报人', text: () => opening.user.name },
  { label: '上报人电话', text: 'reportPhone' },
  {
    label: '备注',
    as: 'area',
    field: 'reportDescription',
    max: 100,
    required: true,
    placeholder: '请详细描述故障情况，故障详细处理更及时',
  },
  positionRow(opening),
]

export const nameOf = ({ name, oldName }: FacilityInfo) => ({ facilityName: name, facilityOldName: oldName })

/** The highest role in which somebody asks for a move or a take-down. */
export const roleTagOf = ({ roles: held }: Pick<Opening, 'roles'>): OrderContent['roleTag'] =>
  held.includes(roles.admin) ? 2 : held.includes(roles.branch) ? 1 : held.includes(roles.maintainer) ? 0 : null
