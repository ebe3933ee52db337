/*
 * Plays a colleague's change between the listing of a feature and the saving of an edit, then
 * checks what goes out. The read handed to presentEdit or presentFeature answers a made-up present
 * state, so no server takes part. Edits that still fit are judged by the request they yield,
 * overtaken ones by a rejection marked outdated.
 */
import { expect, test } from 'vitest'
import { editModes, editOf, inTable, reversalOf, typeChangeOf, type Edit } from './editRequests'
import { tables, type FacilityEntry } from './entries'
import { entry, onWire } from './featuresForTests'
import { presentEdit, presentFeature } from './presentEdit'

/**
 * It has to be a function and not a finished edit, because presentEdit makes the edit again from
 * the listed and the present feature to compare them.
 */
type Making = (entry: FacilityEntry) => Edit
const saving =
  (mode: Parameters<typeof editOf>[1]): Making =>
  (one) =>
    editOf(one, mode)

const pipe = { '管径（毫米）': '600', 类别: '污水', 截污管类型: '', 起点管底高程: '4.5', 终点管底高程: '4.2' }
const canal = { '管径宽（米）': '1', '管径高（米）': '1', 类别: '污水' }
const well = { 窨井类别: '检查井', 管类: '污水', 地面高程: '7', 井底高程: '4' }
const back = 'LINESTRING (30 20,10 20)'

// The columns are the listed feature, what the user typed over it, how the edit is made, the
// feature by now and the fields to be sent. In the first row the user's copy says 600 and a
// colleague has stored 800, so 800 goes out beside the new sort. Pipes are measured in millimetres
// and canals in metres, hence 800 turns into 0.8.
test.each<[string, FacilityEntry, Partial<FacilityEntry>, Making, FacilityEntry, object]>([
  [
    'a new sort leaves a colleague’s diameter alone',
    entry('pipe', pipe),
    { type: 'rain' },
    saving(editModes.sort),
    entry('pipe', { ...pipe, '管径（毫米）': '800' }),
    { sort: '雨水', width: 800, height: 800, beg_h: 4.5 },
  ],
  [
    'a new sort keeps the diameter and the heights that an answer leaves out',
    entry('pipe', pipe),
    { type: 'rain' },
    saving(editModes.sort),
    entry('pipe', { 类别: '污水' }),
    { sort: '雨水', width: 600, height: 600, beg_h: 4.5, end_h: 4.2 },
  ],
  [
    'each marks the pipe as another kind',
    entry('pipe', pipe),
    { pipeLineType: '倒虹管' },
    saving(editModes.size),
    entry('pipe', { ...pipe, 截污管类型: '涌边管' }),
    { pipeType: '涌边倒虹管' },
  ],
  [
    'one takes off the kind that another has kept',
    entry('pipe', { ...pipe, 截污管类型: '涌边倒虹管' }),
    { pipeLineType: '倒虹管' },
    saving(editModes.size),
    entry('pipe', { ...pipe, 截污管类型: '涌边管' }),
    { pipeType: '' },
  ],
  [
    'a pipe becomes a canal of its present size',
    entry('pipe', pipe),
    inTable(entry('pipe', pipe), tables.canal),
    typeChangeOf,
    entry('pipe', { ...pipe, '管径（毫米）': '800' }),
    { newLayer: tables.canal, width: 0.8, height: 0.8 },
  ],
  [
    'a well that has become the inlet that he wants',
    entry('well', well),
    { tableName: tables.inlet, pipeType: '' },
    typeChangeOf,
    entry('inlet', { 图层对象id: '12' }),
    { objectId: '12', tableName: tables.inlet, newLayer: tables.inlet, subtype: '' },
  ],
  [
    'a new elevation keeps the category that a colleague has chosen',
    entry('well', well),
    { groundHeight: '7.5' },
    saving(editModes.elevations),
    entry('well', { ...well, 窨井类别: '接驳井' }),
    { subtype: '接驳井', sur_h: 7.5, bottom_h: 4 },
  ],
  [
    'a new diameter of a line that was turned meanwhile',
    entry('pipe', pipe),
    { width: '800' },
    saving(editModes.size),
    entry('pipe', { ...pipe, 起点管底高程: '4.2', 终点管底高程: '4.5' }, back),
    { width: 800, beg_h: 4.2, end_h: 4.5 },
  ],
])('%s', async (_, listed, change, make, now, sent) => {
  const { edit } = await presentEdit({ ...listed, ...change }, make, async () => now)
  expect(onWire(edit.request)).toMatchObject(sent)
})

// A turned line stops an edit that reverses it or brings new heights, since both depend on which
// end comes first.
test.each<[string, FacilityEntry, Partial<FacilityEntry>, Making, FacilityEntry | undefined]>([
  ['has gone', entry('pipe', pipe), { type: 'rain' }, saving(editModes.sort), undefined],
  ['is a canal by now', entry('pipe', pipe), { width: '800' }, saving(editModes.size), entry('canal', canal)],
  ['was turned already', entry('pipe', pipe), {}, reversalOf, entry('pipe', pipe, back)],
  [
    'has its ends the other way',
    entry('pipe', pipe),
    { beg_h: '4.6' },
    saving(editModes.type),
    entry('pipe', pipe, back),
  ],
  [
    'would lose the drainage units that it has got',
    entry('well', well),
    { pipeType: '沉沙井' },
    saving(editModes.type),
    entry('well', { ...well, 窨井类别: '接驳井' }),
  ],
])('nothing is sent about a feature that %s', async (_, listed, change, make, now) => {
  await expect(presentEdit({ ...listed, ...change }, make, async () => now)).rejects.toMatchObject({ outdated: true })
})

test('a value that was tried and taken back is sent once more', async () => {
  const edited = { ...entry('pipe', pipe), width: '800' }
  // Both saves must get the same edited object, since the draft is kept under it. The second 600
  // equals the listing, so a fresh draft would take it for no change and let the stored 800 stand.
  const save = (now: string) =>
    presentEdit(edited, saving(editModes.size), async () => entry('pipe', { ...pipe, '管径（毫米）': now }))
  await save('600')
  edited.width = '600'
  expect((await save('800')).edit.request).toMatchObject({ width: 600 })
})

test('what is deleted has to be as it was seen, as far as that was told', async () => {
  const seen = entry('well', well)
  // An empty value that is told differs from 4 just as 3 does; a column that is left out does not.
  for (const 井底高程 of ['3', '']) {
    const corrected = entry('well', { ...well, 井底高程 })
    await expect(presentFeature(seen, async () => corrected)).rejects.toMatchObject({ outdated: true })
  }
  // One more column and another spelling of the same point are no difference: both are dropped
  // before comparing.
  const now = entry('well', { ...well, 作业编号: 'ZY-1' }, 'POINT(10.0 20.0)')
  expect(await presentFeature(seen, async () => now)).toEqual(now)
  expect(await presentFeature(entry('well'), async () => now)).toEqual(now)
  // What is left out is as it was.
  expect(await presentFeature(seen, async () => ({ ...entry('well'), fieldDetails: [] }))).toEqual(seen)
})
