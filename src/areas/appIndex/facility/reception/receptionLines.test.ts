/*
 * Checks how boxed lines join the picks and how lengths are turned into figures and back.
 */
import { expect, test } from 'vitest'
import type { ReceptionLine } from '@/net/pipeService'
import { boxPicks, kilometres, metresIn } from './receptionLines'

const line = (usid: string, isReceived: number | string = 0) => ({ usid, isReceived }) as ReceptionLine

test('a box adds each waiting line once, and counts those that were picked before', () => {
  // Waiting are a, b, d and b again, which makes 4. Without the picked a and the second b, b and d
  // remain, and they come out reversed.
  const { added, found } = boxPicks([line('a'), line('b', '0'), line('c', 1), line('d'), line('b')], [line('a')])
  expect([added.map(({ usid }) => usid), found]).toEqual([['d', 'b'], 4])
  expect(boxPicks([line('c', '2')], [])).toEqual({ added: [], found: 0 })
})

test('lengths', () => {
  expect([856, '', 0, undefined].map(kilometres)).toEqual(['0.86', 0, 0, 0])
  expect(['9.50米', '1.25千米', '1.13千米'].map(metresIn)).toEqual(['9.50', '1250', '1130'])
})
