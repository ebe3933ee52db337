import { expect, test } from 'vitest'
import { joinTables } from './area'

test('two handlers for one path are an error', () => {
  expect(joinTables([{ '/a': 1 }, { '/b': 2 }])).toEqual({ '/a': 1, '/b': 2 })
  expect(() => joinTables([{ '/a': 1 }, { '/b': 2, '/a': 3 }])).toThrow('/a')
})
