/*
 * Ties the groups to the drawings: each stem must have a picture, and the set of SVG texts would
 * shrink if two entries looked exactly alike.
 */
import { expect, test } from 'vitest'
import { legendGroups } from './legendGroups'
import { legendPictures } from './legendPictures'

test('the legend explains 63 signs, each with a picture of its own', () => {
  expect(legendGroups.map(({ entries }) => entries.length)).toEqual([8, 18, 24, 6, 7])
  const images = legendGroups.flatMap(({ entries }) => entries.map(({ image }) => image))
  expect(images.filter((image) => !legendPictures[image])).toEqual([])
  expect(new Set(images.map((image) => legendPictures[image])).size).toBe(63)
})
