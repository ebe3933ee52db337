/*
 * Turns a feature into the ordered rows of its detail view, each a label and a text, some with the
 * edit mode that a tap starts and the control for typing. A feature with a works form gets the
 * rows of that form; for another, its present table and category decide which rows apply, and its
 * stored attributes are added. Nothing is kept between calls, so the rows must be computed again
 * once the entry changes. The only write made here is in the type row's `pick`, which alters the
 * entry that was passed in.
 */
import type { FieldRow } from '@/components/form/formRows'
import { asOptions, codesOf, type Options } from '@/components/form/options'
import type { Coordinates } from '@/map/geometry'
import { editModes as modes, inTable, type EditMode } from '../editRequests'
import { connectionWell, isDrain, sortNames, tables, type FacilityEntry } from '../entries'
import type { WorksForm } from '../worksForms'
import { contactRows, gateRows, outletStates, pumpRows, type WorksRow } from '../worksRows'

type Control = FieldRow<FacilityEntry>

/**
 * A row without `mode` can only be read, like 标识码. One with a mode but no control, like 坐标, starts
 * something that is not typed into the row.
 */
export interface DetailRow {
  label: string
  text: string
  /** What a tap on the row starts. */
  mode?: EditMode
  /** Takes the text's place in the modes of `openIn`. */
  control?: Control
  openIn?: EditMode[]
}

export const sortOptions = Object.entries(sortNames).map(([code, label]) => ({ code, label }))

const categories = [
  '窨井',
  connectionWell,
  '检查井',
  '闸阀井',
  '拍门井',
  '沉沙井',
  '通风井',
  '水封井',
  '溢流井',
  '截流井',
  '三通',
]

/**
 * The disabled kinds stay listed because `textOf` takes the label of a feature's present table
 * from here; without them the type row of an outlet would be blank.
 */
const pointTypes = [
  { code: tables.well, label: '窨井' },
  { code: tables.inlet, label: '雨水口' },
  { code: tables.hidden, label: '暗接点' },
  { code: tables.tee, label: '三通' },
  { code: tables.pipePoint, label: '管线点', disabled: true },
  { code: tables.outlet, label: '排放口', disabled: true },
  { code: tables.flapGate, label: '拍门', disabled: true },
]
const lineTypes = [
  { code: tables.pipe, label: '排水管道' },
  { code: tables.canal, label: '沟渠' },
  { code: tables.waterMain, label: '自来水给水管' },
]

/** Attributes that have a row of their own, and are not repeated among the stored ones. */
const ownRows = [
  '类别',
  '管线等级',
  '窨井类别',
  '管类',
  '管径（毫米）',
  '管径高（米）',
  '管径宽（米）',
  '泵井用途',
  '终点管底高程',
  '起点管底高程',
]

/** A value that is none of a select's choices reads as nothing. */
function textOf(control: Control, value: unknown): string {
  // Only null and undefined become empty here, so a stored 0 still shows as 0.
  if (!('options' in control)) return String(value ?? '')
  const options = asOptions(control.options as Options)
  // One value may hold several codes: 泄洪,防潮 reads as 泄洪、防潮. A code without an option yields an
  // empty array, which `flatMap` drops, so no gap or stray separator is left.
  return codesOf(value)
    .flatMap((code) => options.find((option) => option.code === code)?.label ?? [])
    .join('、')
}

/**
 * Uses the first two numbers of a vertex and rounds them, so 5.126 and 6 give 5.13 , 6.00. A
 * missing vertex gives an empty text.
 */
const coordinateText = (vertex: Coordinates = [], joint = ' , ') =>
  vertex
    .slice(0, 2)
    .map((value) => value.toFixed(2))
    .join(joint)

/**
 * Without a point the mode is undefined too, so the row stays visible but no move can be started
 * from it.
 */
const positionRow = ({ path: [point] }: FacilityEntry, joint?: string): DetailRow => ({
  label: '坐标',
  text: coordinateText(point, joint),
  mode: point && modes.position,
})

function worksRowsOf(entry: FacilityEntry, form: WorksForm): DetailRow[] {
  // Whatever has a form and is not in the gate table is treated as a pump well.
  const [rows, mode] = entry.tableName === tables.gate ? [gateRows, modes.gate] : [pumpRows, modes.pumpWell]
  const edited = (row: WorksRow): DetailRow => {
    // The row's field is a key of the works form and not of the entry, so `of` points the control
    // at the form.
    const control = { ...row, of: () => form } as Control
    return {
      label: row.label,
      text: textOf(control, form[row.field as keyof WorksForm]),
      mode,
      control,
      openIn: [mode],
    }
  }
  // A row without a `shown` condition counts as shown. The contact rows are not filtered, and they
  // share the single mode of the rest, so the whole form opens at once.
  return [
    ...rows.filter(({ shown }) => shown?.(form) ?? true).map(edited),
    { label: '标识码', text: entry.usid ?? '' },
    positionRow(entry, ' ,'),
    ...contactRows.map(edited),
  ]
}

/** The rows of a feature as it stands now: those of another type appear as soon as that is chosen. */
export function detailRowsOf(entry: FacilityEntry): DetailRow[] {
  if (entry.form) return worksRowsOf(entry, entry.form)

  const { tableName, path, pipeType } = entry
  const is = (...names: string[]) => names.includes(tableName)
  const [isWell, drains] = [is(tables.well), isDrain(tableName)]

  /** The first mode is the one that the row starts. */
  const row = (control: Control, ...openIn: EditMode[]): DetailRow => ({
    label: control.label,
    text: textOf(control, entry[control.field as keyof FacilityEntry]),
    mode: openIn[0],
    control,
    openIn,
  })
  const select = (label: string, field: keyof FacilityEntry, options: Options): Control => ({
    label,
    as: 'select',
    field,
    options,
  })
  const number = (label: string, field: keyof FacilityEntry, placeholder?: string): Control => ({
    label,
    as: 'number',
    field,
    placeholder,
  })
  // A size can be edited alone or together with the type, so its control opens in both modes,
  // while a tap starts the size mode.
  const size = (label: string, field: 'width' | 'height') =>
    row({ label, as: 'number', field, lowest: 0, placeholder: `请输入${label}` }, modes.size, modes.type)

  // Points and lines have separate choices, so a point can't be turned into a line.
  const typeControl: Control = {
    label: '设施类型',
    as: 'select',
    field: 'tableName',
    options: entry.isPoint ? pointTypes : lineTypes,
    // Changes the entry in place. The next call then reads the new `tableName` and returns the
    // rows of that table.
    pick: (table) => void Object.assign(entry, inTable(entry, table)),
  }

  // The order here is the order on screen, and a condition that fails leaves false in place of its
  // row. A tee gets 自编码 only if it was one before editing, which `originTableName` tells. The
  // hook-up row depends on the category alone, so an inlet can have it too.
  const rows: (DetailRow | false)[] = [
    row(typeControl, modes.type),
    is(tables.tee) &&
      entry.originTableName === tables.tee &&
      row({ label: '自编码', as: 'text', field: 'workId', placeholder: '请输入自编码' }, modes.type),
    (isWell || drains) && row(select(isWell ? '管类' : '类别', 'type', sortOptions), modes.sort, modes.type),
    is(tables.outlet, tables.flapGate) && row(select('类别', 'type', sortOptions), modes.outlet, modes.type),
    is(tables.outlet) && row(select('是否封堵', 'runState', outletStates), modes.outlet),
    isWell && row(select('窨井类别', 'pipeType', categories), modes.category, modes.type),
    isWell &&
      pipeType === connectionWell &&
      row(select('是否错混接', 'error_mixed', ['是', '否']), modes.mixedConnection),
    drains && row(number('起点管底高程', 'beg_h', '请输入起点管底高程'), modes.type),
    drains && row(number('终点管底高程', 'end_h', '请输入终点管底高程'), modes.type),
    is(tables.pipe) && size('管径（毫米）', 'width'),
    pipeType === connectionWell && { label: '关联排水单元', text: '', mode: path.length ? modes.hookUp : undefined },
    isWell && row(number('地面高程(M)', 'groundHeight', '请输入地面高程（米）'), modes.elevations),
    isWell && row(number('井底高程(M)', 'underHeight'), modes.elevations),
    is(tables.canal) && size('管径宽（米）', 'width'),
    is(tables.canal) && size('管径高（米）', 'height'),
    is(tables.well, tables.inlet, tables.pipePoint, tables.outlet, tables.flapGate) && positionRow(entry),
    drains && row(select('管线等级', 'grade', ['主干管', '干管', '支管', '收集管']), modes.grade),
    ...entry.fieldDetails.map(({ key, value }) => !ownRows.includes(key) && { label: key, text: value ?? '' }),
    drains && path.length > 1 && { label: '起点坐标', text: coordinateText(path[0]) },
    drains && path.length > 1 && { label: '终点坐标', text: coordinateText(path.at(-1)) },
  ]
  return rows.filter((shown) => shown !== false)
}
