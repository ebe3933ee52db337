/*
 * Compares each correction's complete request with the one expected. Entries are built from
 * captioned attributes, changed as the dialogs would change them, and passed to the request
 * builders. The comparison is exact after undefined fields are dropped, so a field too many fails
 * just like a missing one. The last two tests cover the rules around saving: what blocks it, and
 * what happens to drainage units.
 */
import { expect, test } from 'vitest'
import {
  deletionOf,
  dropsHookUps,
  editModes as modes,
  editOf,
  editProblem,
  inTable,
  leadsToHookUp,
  reversalOf,
  typeChangeOf,
  type Edit,
} from './editRequests'
import { tables } from './entries'
import { entry, onWire } from './featuresForTests'

/**
 * The empty 井底高程 becomes 0, and 是否错混接 is read only because the category is 接驳井. The cases alter
 * fields of another group on purpose: saving the sort ignores the category "x", and saving the
 * elevations ignores the sort "rain".
 */
const well = entry('well', { 管类: '污水', 窨井类别: '接驳井', 是否错混接: '否', 地面高程: '8.50', 井底高程: '' })
const pipe = entry('pipe', { 管类: '雨水', '管径（毫米）': '300', 起点管底高程: '4.5', 截污管类型: '倒虹管' })
/**
 * As a pipe it has one diameter, taken from the width: 2 m becomes 2000 mm in both fields, and the
 * 1.5 m height is not sent.
 */
const canal = entry('canal', { 管类: '雨水', '管径宽（米）': '2', '管径高（米）': '1.5' })
/**
 * Without a 管类 the sort is sent as an empty text. The work number goes along only when a tee stays
 * a tee.
 */
const tee = entry('tee', { 作业编号: 'T9' })
/**
 * The form keeps 排涝 as typed text under 其他, yet the request must hold both purposes in one text
 * again.
 */
const gate = entry('gate', { 闸门名称: '闸', 控制类型: '电动', 闸门用途: '排涝,泄洪', 地址: '路1号' })

const ofWell = { change: 2, sur_h: 8.5, bottom_h: 0, sort: '污水', subtype: '接驳井' }
/**
 * The one stored diameter fills width and height. A missing end elevation travels as an empty
 * text, not as 0.
 */
const ofPipe = { change: 2, flow: 0, pipeType: '倒虹管', width: 300, height: 300, sort: '雨水', beg_h: 4.5, end_h: '' }
/**
 * Lines store neither elevation, so both are 0. Edits of sort, direction and type send them, those
 * of size do not.
 */
const level = { sur_h: 0, bottom_h: 0 }

// Every field counts: the server overwrites what it is sent.
test.each<[string, Edit, string, object]>([
  [
    'sort of a well',
    editOf({ ...well, type: 'mix', pipeType: 'x' }, modes.sort),
    tables.well,
    { ...ofWell, sort: '雨污合流' },
  ],
  ['sort of a pipe', editOf(pipe, modes.sort), tables.pipe, { ...ofPipe, ...level }],
  ['reversal', reversalOf(pipe), tables.pipe, { ...ofPipe, ...level, flow: 1 }],
  ['elevations', editOf({ ...well, type: 'rain' }, modes.elevations), tables.well, { ...ofWell, error_mixed: '否' }],
  [
    'a pipe point that is no connection any more',
    editOf({ ...entry('pipePoint', { 类别: '雨水' }), pipeType: '', error_mixed: '是' }, modes.category),
    tables.pipePoint,
    { change: 2, subtype: '', mixed_type: '', ...level },
  ],
  [
    'a tee without a sort that stays one',
    editOf(tee, modes.type),
    tables.tee,
    { change: 1, newLayer: tables.tee, subtype: '三通', sort: '', work_id: 'T9' },
  ],
  [
    'a well that becomes a tee',
    editOf(inTable(well, tables.tee), modes.type),
    tables.well,
    { change: 1, newLayer: tables.tee, subtype: '接驳井', sort: '污水' },
  ],
  [
    'a pipe that becomes a canal',
    editOf(inTable(pipe, tables.canal), modes.type),
    tables.pipe,
    { ...ofPipe, ...level, change: 1, newLayer: tables.canal, width: 0.3, height: 0.3 },
  ],
  [
    'a canal that becomes a pipe in the dialog',
    typeChangeOf(inTable(canal, tables.pipe)),
    tables.canal,
    { change: 1, newLayer: tables.pipe, subtype: '', sort: '雨水', width: 2000, height: 2000, beg_h: '', end_h: '' },
  ],
  ['diameter', editOf({ ...pipe, width: '600' }, modes.size), tables.pipe, { ...ofPipe, width: 600, height: 600 }],
  [
    'a canal without a height',
    editOf({ ...canal, height: '' }, modes.size),
    tables.canal,
    { change: 2, flow: 0, sort: '雨水', width: 2, height: 0, beg_h: '', end_h: '' },
  ],
  [
    'gate',
    editOf(gate, modes.gate),
    tables.gate,
    { change: 2, name: '闸', subtype: '电动', gate_property: '排涝,泄洪', addr: '路1号' },
  ],
  [
    'outlet',
    editOf(entry('outlet', { 类别: '雨水', 是否封堵: '堵塞' }), modes.outlet),
    tables.outlet,
    { change: 2, sort: '雨水', runState: '堵塞' },
  ],
  [
    'pump well without a flow',
    editOf(entry('well', { 窨井类别: '泵井', 名称: '泵', 泵井用途: '提升,排污' }), modes.pumpWell),
    tables.well,
    { change: 2, subtype: '泵井', name: '泵', pump_purpost: '提升,排污', flow: '' },
  ],
  ['deletion of a point', deletionOf(entry('inlet')), tables.inlet, { change: 3 }],
  ['deletion of a water main', deletionOf(entry('waterMain')), tables.waterMain, { change: 3, flow: 0 }],
])('%s', (_, { by, request }, tableName, fields) => {
  // `tableName` is the table where the feature is stored, even when another was chosen; the chosen
  // one travels as `newLayer`.
  expect(onWire(request)).toEqual({ objectId: '7', usid: 'U1', tableName, ...fields })
  // The pattern matches the three line tables and no point table, so a new line table has to be
  // added to it.
  expect(by).toBe(/PIPE|CANAL|GS_/.test(tableName) ? 'editLineAttribute' : 'editPointAttribute')
})

test('of a gate’s faults the last is told', () => {
  const problem = (form: object) => editProblem({ ...gate, form: { ...gate.form, ...form } }, modes.gate)
  expect(problem({})).toBeUndefined()
  expect(problem({ name: ' ' })).toBe('闸门名称不能为空')
  expect(problem({ name: '', subtype_other: '' })).toBe('控制类型-其他不能为空')
  expect(problem({ name: '', subtype_other: '', gate_property_other: ' ' })).toBe('闸门用途-其他不能为空')
})

test('a connection keeps its drainage units only under its category', () => {
  expect(dropsHookUps(well)).toBe(false)
  // The category is still 接驳井 here; the change of table alone is enough.
  expect(dropsHookUps(inTable(well, tables.hidden))).toBe(true)
  expect(dropsHookUps({ ...well, pipeType: '三通', tableName: tables.tee })).toBe(true)
  expect(dropsHookUps({ ...entry('inlet', { 混接类型: '接驳井' }), pipeType: '' })).toBe(true)
  // Category, elevations and mixed connection share one request builder, and the rule compares
  // that very function. Giving one of them its own builder would take it off this list.
  expect(Object.values(modes).filter((mode) => leadsToHookUp(well, mode))).toEqual([3, 6, 8])
})
