/*
 * Checks that a correction written to the network shows in all that reads it: point queries,
 * traces, the day's log, somebody's own edits and the list of deletions. The tests write through
 * the edit functions and look features up again afterwards, since an edit puts a new object in the
 * place of the old one. Network and log are shared state, so the sandbox is reset before each
 * test.
 */
import { beforeEach, expect, test } from 'vitest'
import { resetSandbox } from '../state'
import { approveDay, changesOn, deletedBetween, edits, ownEdits } from './editLog'
import { addLine, addPoint, changeFeature, moveFeature, removeFeature, restoreFeature, takeBack } from './edits'
import { recordOf } from './fields'
import { featureOf, featuresOf } from './network'
import { near } from './queries'
import { downstream, drainsNear } from './trace'

beforeEach(resetSandbox)

const editor = { id: '1', name: '陈静' }
const called = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)!
const lastDay = () => edits.value.at(-1)!.time.slice(0, 10)

test('a new well and its pipe are found, traced, logged and listed as own until the day is approved', () => {
  // Neither `usid` nor `token` is an editable column of a point, so both are dropped. The well is
  // numbered X plus its objectid instead, which is why the pipe below takes its end from
  // `well.fields.usid`.
  const request = { subtype: '检查井', sort: '污水', bottom_h: '4', usid: 'S1', token: 'secret' }
  const well = addPoint(editor, { tableName: 'PS_WELL_ZY', schame: 'default', request }, { x: 42950, y: 30094 })
  const pipe = addLine(
    editor,
    { tableName: 'PS_PIPE_ZY', schame: 'default', request: { sort: '污水', width: '400', height: '400' } },
    { from: 'D2', to: well.fields.usid! },
  )
  expect(near({ x: 42950, y: 30094 }, 1)).toEqual([well, pipe])
  expect(well.fields).not.toHaveProperty('token')
  // The width of 400 becomes the diameter, and the length is the root of 10² + 30², from D2 at
  // (42940, 30124).
  expect(recordOf(pipe)).toMatchObject({ d_s: '400', start_usid: 'D2', length: '31.62' })
  expect(downstream(drainsNear({ x: 42940, y: 30140 }, 1))?.endPoint).toMatchObject([{ usid: well.fields.usid }])

  const log = changesOn(lastDay())
  expect(log.details[0]).toMatchObject({
    operate: '新增',
    operater: '陈静',
    wkt: 'LINESTRING (42940 30124,42950 30094)',
  })
  expect(ownEdits(editor).map(({ guid }) => guid)).toEqual([well.fields.cuuid, pipe.fields.cuuid])
  approveDay(lastDay())
  expect(ownEdits(editor)).toEqual([])
})

test('lines follow a point that moves, and all of it can be taken back', () => {
  const before = featuresOf()
  moveFeature(editor, called('S5'), { x: 42821.5, y: 30186 })
  expect(called('s4').path.at(-1)).toEqual([42821.5, 30186])
  expect(called('s5').path[0]).toEqual([42821.5, 30186])
  expect(called('m7').path.at(-1)).toEqual([42821.5, 30186])
  expect(takeBack(editor)).toMatchObject({ path: [[42820, 30184]] })
  // Undoing swaps each old object back into its place in the list, so the order of the network is
  // restored too.
  expect(featuresOf()).toEqual(before)
  expect(() => takeBack(editor)).toThrow('没有可以撤回的修改')
})

test('corrections say what was changed, and keep to what may be changed', () => {
  const request = { width: '800', height: '800', sort: '污水', start_usid: 'X', objectid: '1' }
  changeFeature(editor, called('s2'), request, { turned: true })
  expect(called('s2').fields).toMatchObject({ d_s: '800', start_usid: 'S3', end_usid: 'S2' })
  // New columns are compared with the line as already reversed, so the swapped ends add no words
  // of their own.
  expect(changesOn(lastDay()).details[0]?.remark).toBe('排水管道s2：流向反转，管径（毫米）由600改为800')

  const canal = changeFeature(editor, called('s3'), { width: '1.2', height: '0.8' }, { tableName: 'PS_CANAL_ZY' })
  expect(canal).toMatchObject({ table: 'PS_CANAL_ZY', fields: { width: '1.2', height: '0.8' } })
  expect(canal.fields).not.toHaveProperty('d_s')
  expect(() => changeFeature(editor, canal, {}, { tableName: 'PS_WELL_ZY' })).toThrow('不支持该设施类型')
})

test('what is deleted leaves the network and can be restored once', () => {
  const pipe = called('s7')
  const { objectid = '' } = pipe.fields
  removeFeature(editor, pipe)
  expect(() => featureOf('PS_PIPE_ZY', objectid)).toThrow('设施不存在或已被删除')
  // Features are matched by identity, so an object that has left the network is refused.
  expect(() => removeFeature(editor, pipe)).toThrow('设施已被修改')
  const rest = downstream(drainsNear({ x: 42860, y: 30184 }, 1))
  expect(rest?.endPoint).toMatchObject([{ usid: 'S7', errorEndPoint: '1' }])
  // Times are compared as text: '9' sorts after any year that starts with 2, and the bare day
  // sorts before its own hours. The older deletion of x1, three days back, stays out.
  expect(deletedBetween(lastDay(), '9')).toEqual([pipe])

  expect(restoreFeature(editor, 'PS_PIPE_ZY', objectid)).toEqual(pipe)
  expect(called('s7')).toEqual(pipe)
  expect(() => restoreFeature(editor, 'PS_PIPE_ZY', objectid)).toThrow('该设施未被删除或已还原')
})
