/*
 * Checks how the server's flat list becomes a tree of sublayers, which of them a picture names at
 * a scale, when a change is reported, and how conditions are gathered. No server is needed, as the
 * description is a constant.
 */
import { expect, test, vi } from 'vitest'
import { layerDefs, shownIds, sublayer, sublayerTree, withChildren } from './sublayer'

/**
 * Two levels of folders: 0 holds 1 and 2, and 2 holds 3. Only 4 has limits of scale, and 1 starts
 * hidden.
 */
const described = [
  { id: 0, name: '雨水管', parentLayerId: -1 },
  { id: 1, name: '标注', parentLayerId: 0, defaultVisibility: false },
  { id: 2, name: '管点', parentLayerId: 0 },
  { id: 3, name: '窨井', parentLayerId: 2 },
  { id: 4, name: '污水管', parentLayerId: -1, minScale: 5000, maxScale: 1000 },
]
const ids = (sublayers: readonly { id: number }[]) => sublayers.map(({ id }) => id)

test('all that the server has, a parent before its children; folders are left to what is in them', () => {
  const tree = sublayerTree(described, [], () => {})
  expect(ids(tree)).toEqual([0, 4])
  expect(ids(withChildren(tree))).toEqual([0, 1, 2, 3, 4])
  expect(shownIds(tree, 2257)).toEqual([3, 4])
  expect(shownIds(tree, 5001)).toEqual([3])
  expect(shownIds(tree, 999)).toEqual([3])
  // Zero lifts both limits, so 4 shows even at 72223, while hiding folder 0 takes 3 away with it.
  Object.assign(tree[1]!, { minScale: 0, maxScale: 0 })
  tree[0]!.visible = false
  expect(shownIds(tree, 72223)).toEqual([4])
})

test('declared sublayers stay the same and in their order when the server has told the rest', () => {
  const changed = vi.fn()
  const declared = [4, 2].map((id) => sublayer({ id, visible: id === 2 }, changed))
  // 0 and 1 are not declared and stay out; 3 comes in as a child of the declared 2.
  const tree = sublayerTree(described, declared, changed)
  expect(tree[0]).toBe(declared[0])
  expect(withChildren(tree).map(({ title }) => title)).toEqual(['污水管', '管点', '窨井'])
  expect(changed).not.toHaveBeenCalled()
  // The first setting turns false into true and is reported; the second changes nothing and is
  // not.
  declared[0]!.visible = true
  declared[0]!.visible = true
  expect(changed).toHaveBeenCalledTimes(1)
})

// Plain text counts for sublayer 7, on which it is set; text that starts with a brace names its
// sublayers itself.
test.each([
  ['a condition', { definitionExpression: "ZONE = 'A'" }, { 7: "ZONE = 'A'" }],
  ['JSON text', { definitionExpression: '{"1":"COMPANY like \'东%\'"}' }, { 1: "COMPANY like '东%'" }],
  [
    'a record beside it',
    { definitionExpression: 'A = 1', definitionExpressionCustom: { 3: 'B = 2' } },
    { 7: 'A = 1', 3: 'B = 2' },
  ],
  ['nothing', { definitionExpression: '', definitionExpressionCustom: '' }, {}],
  ['an empty condition', { definitionExpression: '{"1":""}', definitionExpressionCustom: { 1: '' } }, {}],
])('a picture is narrowed by %s', (_, filters, expected) =>
  expect(layerDefs([sublayer({ id: 7, ...filters }, () => {})])).toEqual(expected),
)
