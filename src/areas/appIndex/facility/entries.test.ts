/*
 * Covers how features of an answer become list entries, and how entries are titled, copied, sorted
 * into tabs and offered as ends of a new line.
 */
import { expect, test } from 'vitest'
import { copyOf, endPointsOf, entriesOf, entriesOfTab, tabsOf, titleOf } from './entries'
import { entry, group } from './featuresForTests'

test('the tabs follow the answer, and all four are always there', () => {
  expect(tabsOf([])).toEqual(['管线', '沟渠', '窨井', '其他'])
  expect(tabsOf([group('pipe'), group('well'), group('inlet'), group('canal')])).toEqual([
    '管线',
    '窨井',
    '其他',
    '沟渠',
  ])
  // The order looks only at a tab's first alias, so 三通 counts as 其他; the listing uses all aliases
  // and puts it under 窨井.
  expect(tabsOf([group('tee')])).toEqual(['其他', '管线', '沟渠', '窨井'])
  const found = entriesOf([group('tee'), group('pipePoint')])
  expect(entriesOfTab(found, '窨井').map(({ aliasName }) => aliasName)).toEqual(['三通'])
})

// The later of the two attributes wins. An empty sort still counts as stored and reads as mixed,
// whereas a missing one gives `normal`.
test.each([
  [{ 管类: '雨水', 类别: '污水' }, 'dirty'],
  [{ 管类: '雨水' }, 'rain'],
  [{ 类别: '' }, 'mix'],
  [{}, 'normal'],
])('a feature with %o is %s', (attributes, type) => expect(entry('well', attributes).type).toBe(type))

test.each([
  ['POINT (1 2)', [[1, 2]]],
  [
    'MULTILINESTRING ((1 2,3 4),(5 6,7 8))',
    [
      [1, 2],
      [3, 4],
    ],
  ],
  ['POINT (a b)', []],
  ['', []],
])('the path of "%s"', (wkt, path) => expect(entry('well', {}, wkt).path).toEqual(path))

test('water mains are lines', () => expect(entry('waterMain').isPoint).toBe(false))

test('the title is a well’s cuuid, else a real work number, else the name', () => {
  // Only wells take over the cuuid, and "0" is too short for a work number, so the last title is
  // the feature's own P1.
  const titles = [
    entry('well', { cuuid: 'C', 作业编号: 'W1' }),
    entry('pipe', { cuuid: 'C', 作业编号: 'W1' }),
    entry('pipe', { 作业编号: '0' }),
  ]
  expect(titles.map(titleOf)).toEqual(['C', 'W1', 'P1'])
})

test('a gate’s own words stand beside 其他, and typing into a copy leaves the entry alone', () => {
  const gate = entry('gate', { 闸门名称: '一号闸', 闸门用途: '泄洪,排涝,调水' })
  expect(gate.form).toMatchObject({
    subtype: '其他',
    subtype_other: '',
    gate_property: ['泄洪', '其他'],
    gate_property_other: '排涝,调水',
  })
  copyOf(gate).form!.name = '别的'
  expect(gate.form!.name).toBe('一号闸')
})

test('a new line ends neither at its start nor at a tee, gate or line', () => {
  const groups = [
    group('well'),
    group('tee', { 标识码: 'T' }),
    group('gate', { 标识码: 'G' }),
    group('pipe', { 标识码: 'p' }),
  ]
  const unnumbered = ['7', '8'].map((id) => group('inlet', { 标识码: '', 图层对象id: id }))
  // Object id 7 belongs to the well U1 and to an unnumbered inlet. A start with a number excludes
  // by number alone, and a start without one leaves numbered features in.
  const ends = (start: object) => endPointsOf([...groups, ...unnumbered], start).map((end) => end.usid || end.objectId)
  expect(ends({ usid: 'U1' })).toEqual(['7', '8'])
  expect(ends({ usid: '', objectId: '7' })).toEqual(['U1', '8'])
})
