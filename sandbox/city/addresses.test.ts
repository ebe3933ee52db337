/*
 * Checks that writing an address and looking it up lead back to each other, and that partial names
 * find streets and stations.
 */
import { expect, test } from 'vitest'
import { addressText, findAddress } from './addresses'
import { findPlaces } from './findPlaces'
import { stations } from './stations'

test('every point of the city has an address, which leads back to its house', () => {
  const points = [{ x: 42795, y: 30184 }, { x: 40295, y: 30184 }, { x: 42826, y: 30304 }, ...stations]
  for (const point of points) {
    const address = addressText(point)
    const house = findAddress(address)
    expect(house, address).toHaveLength(1)
    // The house lies in the middle of its ten metres, one metre beside the street's line, so it
    // rarely equals the point. Its address must be the same.
    expect(addressText(house[0]!)).toBe(address)
  }
  expect(addressText({ x: 0, y: 0 })).toBe('')
})

test('a street is found in every district that it runs through, and a station by part of its name', () => {
  const { x, y } = findAddress('越秀区泰城路')[0]!
  expect(addressText({ x, y })).toMatch(/^广东省广州市越秀区.+泰城路\d+号$/)
  expect(findPlaces('泰城路')).toHaveLength(4)
  expect(findPlaces('猎德净水')).toEqual([
    { name: '猎德净水厂', address: expect.stringContaining('天河区'), x: 43495, y: 30034 },
  ])
  expect(findPlaces(' ')).toEqual([])
})
