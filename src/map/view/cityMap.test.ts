/*
 * Checks the order of the layers, bottom first, after they are added, moved or removed, and that
 * the drawn sheets follow it. The four layers are shared; each case builds its own map.
 */
import { expect, test, vi } from 'vitest'
import { CityMap } from './cityMap'
import { GraphicsLayer } from '../graphicsLayer'

const [base, pipes, notes, marker] = ['base', 'pipes', 'notes', 'marker'].map((id) => new GraphicsLayer({ id }))
const order = (map: CityMap) => map.allLayers.items.map(({ id }) => id).join(' ')

test.each<[string, (map: CityMap) => void, string]>([
  ['on top without an index', (map) => map.add(marker!), 'base pipes notes marker'],
  ['on top with 0', (map) => map.add(marker!, 0), 'base pipes notes marker'],
  ['on top with one beyond the list', (map) => map.add(marker!, 99), 'base pipes notes marker'],
  ['at its index', (map) => map.add(marker!, 1), 'base marker pipes notes'],
  ['moved when it is there already', (map) => map.add(pipes!), 'base notes pipes'],
  ['moved to an index', (map) => map.reorder(notes!, 1), 'base notes pipes'],
  ['moved to the bottom', (map) => map.reorder(notes!, 0), 'notes base pipes'],
  ['gone', (map) => map.remove(pipes!), 'base notes'],
])('a layer is %s', (_, change, expected) => {
  const map = new CityMap()
  map.addMany([base!, pipes!, notes!])
  change(map)
  expect(order(map)).toBe(expected)
  expect(map.sheets.getLayers().getArray()).toEqual(map.allLayers.items.map(({ sheet }) => sheet))
})

test('whoever keeps a layer on top whenever the layers change is not told of its own doing again', () => {
  const map = new CityMap()
  map.addMany([base!, pipes!, notes!])
  // The length counts `notes` too, so the index lies one beyond the other layers, and `slice` puts
  // it on top.
  const changed = vi.fn(() => map.reorder(notes!, map.allLayers.length))
  map.allLayers.on('change', changed)
  map.add(marker!)
  expect(order(map)).toBe('base pipes marker notes')
  // Once for the marker and once for the reorder that follows. The second reorder gives an equal
  // list, at which `set` returns without calling anyone.
  expect(changed).toHaveBeenCalledTimes(2)
})
