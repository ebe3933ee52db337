import type { GridPoint } from '@/net/pipeTypes'
import type { Id } from '@/net/serviceTable'
import { tables } from '../entries'
import { contacts, gateFields, pumpFields, type WorksForm } from '../worksForms'

export interface PointForm extends WorksForm {
  runState?: string
  bottom_h?: Id
  sur_h?: Id
  top_h?: Id
  cen_deep?: Id
  size_?: Id
}

const elevations = { bottom_h: 0, sur_h: 0 }
const works = { name: '', state: '常开', sort: '雨水', ...Object.fromEntries(contacts.map((name) => [name, ''])) }

/** What each form starts with. */
const startValues = {
  elevations,
  inlet: { sur_h: 0 },
  flapGate: { top_h: 0, cen_deep: 0, size_: 0, sur_h: 0 },
  // "否" is none of the choices, and is what the server gets for an outlet that nobody has looked at.
  outlet: { sort: '雨水', runState: '否', ...elevations },
  pumpWell: { ...works, subtype: '泵井', pump_purpost: [], flow: '', ...elevations },
  gate: {
    ...works,
    subtype: '手动控制',
    subtype_other: '',
    gate_property: [],
    gate_property_other: '',
    riverName: '',
    canalBox: '',
  },
} satisfies Record<string, PointForm>
export type PointFormKind = keyof typeof startValues

export const newPointForm = (kind: PointFormKind): PointForm => ({ ...startValues[kind] })

/** One choice of the add tool. */
export interface PointType {
  /** "污水_检查井" for a well of a sort, else the label. */
  value: string
  label: string
  tableName: string
  subtype: string
  sort: string
  /** Without one the point is stored at once. */
  form?: PointFormKind
}

const well = (sort: string, subtype: string): PointType => ({
  value: `${sort}_${subtype}`,
  label: subtype,
  tableName: tables.well,
  subtype,
  sort,
  form: 'elevations',
})
const wells = (subtype: string) => ['污水', '雨水', '雨污合流'].map((sort) => well(sort, subtype))
const point = (label: string, tableName: string, form?: PointFormKind, more?: Partial<PointType>): PointType => ({
  value: label,
  label,
  tableName,
  subtype: '',
  sort: '雨水',
  form,
  ...more,
})

export const pointTypePages: PointType[][] = [
  [
    ...wells('检查井'),
    point('暗接点', tables.hidden),
    point('泵井', tables.well, 'pumpWell', { subtype: '泵井' }),
    ...wells('接驳井'),
    point('拍门', tables.flapGate, 'flapGate', { subtype: '拍门' }),
    point('闸门', tables.gate, 'gate'),
    ...wells('拍门井'),
    point('排放口', tables.outlet, 'outlet'),
    point('雨水口', tables.inlet, 'inlet', { sort: '' }),
  ],
  [
    ...wells('沉沙井'),
    well('其他', '窨井'),
    ...wells('闸槽井'),
    point('溢流口', tables.well, 'elevations', { subtype: '溢流口' }),
  ],
]

export interface NewPlace extends GridPoint {
  address: string
  /** It lies in a drainage unit whose own drawing is being checked. */
  inTempChart: boolean
}

const measures = ['bottom_h', 'sur_h', 'top_h', 'cen_deep', 'size_'] as const

/** What the form says counts over what the type says. */
export function newPointRequest(type: PointType, { x, y, address, inTempChart }: NewPlace, form: PointForm = {}) {
  const { tableName, subtype, sort } = type
  return {
    tableName,
    subtype,
    sort,
    x,
    y,
    ...(address && { addr: address }),
    ...(inTempChart && { isTempChart: 1 as const }),
    ...(type.form === 'gate' && gateFields(form)),
    ...(type.form === 'pumpWell' && pumpFields(form)),
    ...(type.form === 'outlet' && { sort: form.sort, runState: form.runState }),
    ...Object.fromEntries(measures.filter((name) => name in form).map((name) => [name, form[name] || 0])),
  }
}
