/*
 * Describes, as plain data, which fields the forms of gates and pump wells show and in what order,
 * each bound to a field of the one WorksForm. Gates and pump wells share their first three rows;
 * the contact rows are built from the captions.
 */
import type { FieldRow } from '@/components/form/formRows'
import { sorts } from './entries'
import {
  contactCaptions,
  contacts,
  gateControls,
  gateUses,
  other,
  pumpUses,
  worksStates,
  type WorksForm,
} from './worksForms'

/** The rows of gates and pump wells, for those that are there and for new ones. */
export type WorksRow = FieldRow<WorksForm>

const required = true

const firstRows = (kind: string): WorksRow[] => [
  { label: `${kind}名称`, as: 'text', field: 'name', required },
  { label: '设施状态', as: 'select', field: 'state', options: worksStates, required },
  { label: '类别', as: 'select', field: 'sort', options: sorts, required },
]

export const gateRows: WorksRow[] = [
  ...firstRows('闸门'),
  { label: '控制类型', as: 'select', field: 'subtype', options: gateControls, required },
  { label: '控制类型-其他', as: 'text', field: 'subtype_other', required, shown: ({ subtype }) => subtype === other },
  { label: '闸门用途', as: 'select', field: 'gate_property', options: gateUses, multiple: true, required },
  {
    label: '闸门用途-其他',
    as: 'text',
    field: 'gate_property_other',
    required,
    // gate_property is optional, and without the default a form that has none would throw here.
    shown: ({ gate_property = [] }) => gate_property.includes(other),
  },
  { label: '对应河涌', as: 'text', field: 'riverName' },
  { label: '对应渠箱', as: 'text', field: 'canalBox' },
]

export const pumpRows: WorksRow[] = [
  ...firstRows('泵井'),
  { label: '泵井用途', as: 'select', field: 'pump_purpost', options: pumpUses, multiple: true, required },
  { label: '流量（m3/s）', as: 'number', field: 'flow', lowest: 0, required },
]

/**
 * The ending of the field name chooses the kind: watchPhone becomes a 'phone' row, watchPerson a
 * 'text' row. A new contact caption gets its row here by itself.
 */
export const contactRows = contacts.map((field): WorksRow => ({
  label: contactCaptions[field],
  as: field.endsWith('Phone') ? 'phone' : 'text',
  field,
}))

export const outletStates = ['堵塞', '畅通', '雨天溢流']
