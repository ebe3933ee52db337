/*
 * Checks how an edit is followed up on the server: whether it took effect, which of several
 * answered features is the edited one, and what is known of it afterwards. The first tests compare
 * made-up features directly. The later ones replace the calls of pipeService, so that saveEdit,
 * present and mustBeAsShown run without a network.
 */
import { expect, test, vi } from 'vitest'
import { pipeService } from '@/net/pipeService'
import { moveOf, type Edit } from './editRequests'
import { entriesOf, tables } from './entries'
import { entry, group } from './featuresForTests'
import { findFeature, isMade, mustBeAsShown, present, saveEdit } from './takeEdit'

/**
 * The same line in both directions; the order of the points is what tells a turned line.
 */
const [there, back] = ['LINESTRING (10 20,30 20)', 'LINESTRING (30 20,10 20)']

/** A feature as the server tells it, by its columns. */
function feature(columns: Record<string, string>, wkt = there, tableName = tables.pipe) {
  const fieldDetails = Object.entries(columns).map(([fieldName, value]) => ({ key: '', fieldName, value }))
  return entriesOf([
    { tableName, aliasName: '', features: [{ fieldDetails, wkt, schame: 'default', primaryField: '' }] },
  ])[0]!
}
const change = (request: object) =>
  ({ by: 'editLineAttribute', request: { tableName: tables.pipe, change: 2, flow: 0, ...request } }) as Edit
const before = feature({ d_s: '600', pipeType: '' })

const wider = change({ width: 800, height: 800, pipeType: '', beg_h: '' })
/**
 * Carries the height 4.5, yet the row below accepts 4.2 on the turned line and refuses 4.5 on the
 * unturned one: the direction decides.
 */
const turned = change({ width: 600, height: 600, beg_h: 4.5, flow: 1 })
const canal = change({ change: 1, newLayer: tables.canal, width: 0.6, height: 0.6 })
const moved: Edit = { by: 'movePoint', request: { objectid: 7, usid: 'U1', tableName: tables.well, x: 12.5, y: 20 } }

// Values are compared as numbers where they are numbers, so "800.0" fulfils 800. Every row starts
// from the same earlier feature, and the third column is what the server tells now.
test.each<[string, Edit, ReturnType<typeof feature>, boolean]>([
  ['a new diameter', wider, feature({ d_s: '800.0', pipeType: '' }), true],
  ['the old diameter', wider, before, false],
  ['a diameter beside which somebody has changed the kind', wider, feature({ d_s: '800', pipeType: '涌边管' }), false],
  ['a line that was turned, with its heights', turned, feature({ d_s: '600', beg_h: '4.2' }, back), true],
  ['a line that runs as before', turned, feature({ d_s: '600', beg_h: '4.5' }), false],
  ['a canal that was a pipe', canal, feature({ width: '0.6', height: '0.6' }, there, tables.canal), true],
  ['a pipe that was to be a canal', canal, before, false],
  ['a point at its new place', moved, feature({}, 'POINT (12.5 20)', tables.well), true],
  ['a point at its old place', moved, feature({}, 'POINT (12 20)', tables.well), false],
])('%s tells what became of the edit', (_, edit, now, expected) => expect(isMade(edit, before)(now)).toBe(expected))

test('a feature is found among its neighbours, though an id or a number stands there twice', () => {
  // Without a usid both have the same object id, and the table has to tell them apart.
  const [nameless, pipe] = [entry('well', { 标识码: '' }), entry('pipe', { 标识码: '' })]
  expect(findFeature(nameless, [pipe, nameless])).toBe(nameless)
  // These share the usid but lie in different schemes, so the order of the answer must not matter.
  const [own, planned] = [entry('well'), { ...entry('well', { 图层对象id: '9' }), schame: 'gzgxchartTemp' as const }]
  expect(findFeature(own, [planned, own])).toBe(own)
  expect(findFeature(planned, [own, planned])).toBe(planned)
  const untold = { ...planned, objectId: undefined }
  expect(findFeature(planned, [own, untold])).toBe(untold)
  // A new type may come with a new id.
  const inlet = entry('inlet', { 图层对象id: '12' })
  expect(findFeature(own, [nameless, inlet])).toBe(inlet)
})

test('a point that the user has moved far by himself is found where he has put it', async () => {
  const there = group('well', {}, 'POINT (60 20)')
  // Answers at x 60 and nowhere else: a search at the listed place would find nothing, and the
  // move would not be sent.
  vi.spyOn(pipeService, 'queryPipeByPoint').mockImplementation(async ({ x }) => (x === 60 ? [there] : []))
  const move = vi.spyOn(pipeService, 'movePoint').mockImplementation(async () => ({}) as never)
  await saveEdit({ ...entry('well'), path: [[60, 20]] }, (one) => moveOf(one, { x: 60, y: 20 }))
  expect(move).toHaveBeenCalledOnce()
})

test('a line is deleted by the id that a later answer leaves out, unless it is in another table by now', async () => {
  function answerWith(kind: 'pipe' | 'canal') {
    const answer = group(kind)
    // Leaves the usid as the one column, so an object id in the result can come from the listed
    // entry alone.
    answer.features[0]!.fieldDetails = [{ key: '标识码', fieldName: 'usid', value: 'U1' }]
    vi.spyOn(pipeService, 'queryPipeByPoint').mockResolvedValue([answer])
  }
  answerWith('pipe')
  // Same table, so the listed id 7 still belongs to this feature and is filled in.
  for (const read of [present, mustBeAsShown]) expect(await read([entry('pipe')])).toMatchObject([{ objectId: '7' }])
  answerWith('canal')
  // In the canal table the number 7 may stand for another feature, so the id stays unknown rather
  // than being carried over.
  expect(await present([entry('pipe')])).toMatchObject([{ objectId: undefined }])
})
