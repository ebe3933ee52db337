/*
 * Checks two guards on handler tables: a path may occur once, and a handler must declare its way
 * of taking requests.
 */
import { expect, test } from 'vitest'
import { joinTables } from './area'
import { open, requireDeclared, takes } from './handler'

test('two handlers for one path are an error', () => {
  expect(joinTables([{ '/a': 1 }, { '/b': 2 }])).toEqual({ '/a': 1, '/b': 2 })
  expect(() => joinTables([{ '/a': 1 }, { '/b': 2, '/a': 3 }])).toThrow('/a')
})

test('a handler that does not say how it takes requests is an error', () => {
  const declared = { '/a': takes.get(() => 1), '/b': open(takes.getOrForm(() => 2)) }
  expect(requireDeclared(declared)).toBe(declared)
  // Being open declares nothing about that, so /c alone is reported.
  expect(() => requireDeclared({ ...declared, '/c': open(() => 3) })).toThrow(/: \/c$/)
})
