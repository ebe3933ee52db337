import { expect, test, vi } from 'vitest'
import { createClusterLayer } from './clusterLayer'
import type { MapView } from '../contract'

/**
 * `vi.mock` is moved above the imports, so the function it hands out has to be hoisted too.
 */
const alert = vi.hoisted(() => vi.fn())
vi.mock('@/shell/dialogs', () => ({ alert }))

const view = { toScreen: ({ x, y }) => ({ x, y }) } as MapView

/** A heap of points for each number, a heap every 500 pixels. */
function clusters(...counts: number[]) {
  const layer = createClusterLayer('c', { url: 'one.svg' }, view)
  layer.data = counts.flatMap((count, heap) => Array.from({ length: count }, () => ({ x: String(heap * 500), y: 0 })))
  layer.excuseClusterEvent()
  return layer
}
const looks = ({ graphics }: ReturnType<typeof clusters>) => graphics.items.map(({ symbol }) => symbol)

test('points within 100 pixels are one circle with their number', () => {
  const layer = createClusterLayer('c', { url: 'one.svg' }, view)
  layer.changeExtentEvent([
    { x: 0, y: 0 },
    { x: 100, y: 0 },
  ])
  // A circle is as wide as its count, held between 15 and 60: 2 gives 15, and 200 gives 60.
  expect(looks(layer)).toMatchObject([{ size: 15 }, { text: '2' }])
  layer.changeExtentEvent([
    { x: 0, y: 0 },
    { x: 101, y: 0 },
  ])
  expect(looks(layer)).toMatchObject([{ url: 'one.svg' }, { url: 'one.svg' }])
  layer.add({ x: 30, y: 0 })
  // The new point lies 30 pixels from the first and joins it. That cluster is taken out and drawn
  // again at the end, so the untouched point now comes first.
  expect(looks(layer)).toMatchObject([{ url: 'one.svg' }, { size: 15 }, { text: '2' }])
  expect(looks(clusters(200))).toMatchObject([{ size: 60 }, { text: '200' }])
})

test('large clusters are told from small ones', () => {
  const circles = clusters(2, 5, 11).graphics.items.filter(({ symbol }) => 'size' in symbol)
  // The counts span 9, so a third is 3: 11 is above 8 and gets grade 1, while 5 is not above 5 and
  // stays at 3 with 2.
  expect(circles.map(({ attributes }) => attributes.grade)).toEqual([3, 3, 1])
})

test('a tapped cluster spreads, unless it holds too much', () => {
  const layer = clusters(3, 1001)
  // Each cluster adds a circle and then its text, so the second circle is the third graphic.
  const [small, , large] = layer.graphics.items
  // The refusal comes before anything is cleared, so the small cluster can still be tapped
  // afterwards.
  expect(layer.onClick(large!)).toBeUndefined()
  expect(alert).toHaveBeenCalledWith({ message: expect.stringContaining('大于1000个') })
  expect(layer.onClick(small!)).toHaveLength(3)
  expect(layer.graphics.length).toBe(3)
})
