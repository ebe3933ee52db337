/*
 * Checks that a plant is found by either of its short names, and that pump groups and display
 * names follow from the plant found.
 */
import { expect, it } from 'vitest'
import { plantOf, pumpGroupOf, formatPumpName, formatDisplayName } from './plantNames'

it.each([
  // Opened from the map and from the operation table.
  { called: ['猎德'], system: '猎德', name: '猎德净水厂', id: 1, pumps: '猎德污水处理厂' },
  { called: ['石井净'], system: '石井净', name: '石井净水厂', id: 11, pumps: '石井净水处理厂' },
  { called: ['石井污', '均禾'], system: '石井污', name: '均禾净水厂', id: 6, pumps: '石井污水处理厂' },
])('$called is one plant, whoever names it', ({ called, pumps, ...names }) => {
  // Two names begin with 石井, so the third character has to tell them apart.
  const groups = new Map(['石井净水处理厂', '猎德污水处理厂', '石井污水处理厂'].map((name) => [name, name]))
  for (const name of called) {
    const plant = plantOf(name)
    expect(plant).toMatchObject(names)
    expect(pumpGroupOf(plant.system, groups)).toBe(pumps)
  }
})

it('finds no pump stations for a system that has none', () => {
  expect(pumpGroupOf('大观', new Map([['猎德污水处理厂', 1]]))).toBeUndefined()
})

it('leaves out of a station what its page says already', () => {
  expect(formatDisplayName('猎德进水', plantOf('猎德'))).toBe('进水')
  // The station bears the row's name here, not the system's.
  expect(formatDisplayName('均禾出水', plantOf('石井污'))).toBe('出水')
  expect(formatPumpName('猎德1号泵站', plantOf('猎德'))).toBe('1号')
  // Removing the name would leave nothing, so it stays whole.
  expect(formatPumpName('猎德', plantOf('猎德'))).toBe('猎德')
})
