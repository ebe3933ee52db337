/*
 * Checks the seeded network as a whole: its numbering first, then traces from connection wells and
 * around a relief loop, and last the searches by distance and by area. Expected values follow from
 * how the quarters and the street are laid.
 */
import { expect, test } from 'vitest'
import { featuresOf, network } from './network'
import { quarters } from './quarters'
import { inside, near } from './queries'
import { distance } from './shapes'
import { downstream, drainsFrom, upstream } from './trace'
import { connections } from './units'

/**
 * Case matters: SP-S111 is a well, sp-s111 the pipe that starts there.
 */
const called = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)!

test('no two features share a number, and every branch has some', () => {
  const working = featuresOf().map(({ fields }) => fields)
  expect(new Set(working.map(({ usid }) => usid)).size).toBe(working.length)
  // Object ids must differ across all charts, whereas the standard library repeats the usids of
  // the working chart.
  expect(new Set(network.value.map(({ fields }) => fields.objectid)).size).toBe(network.value.length)
  expect(new Set(working.map(({ managedept }) => managedept)).size).toBe(5)
})

test('every unit of a quarter drains to its pump well or its outlet, by one way in spite of the loops', () => {
  const wells = connections.value.filter(({ unit }) => quarters.some(({ code }) => unit.startsWith(code)))
  // YC-JS2 and YC-JR2 each have a second pipe into the dead end YC-D1; YC-JS9 has no pipe.
  const faulty: Record<string, string[]> = { 'YC-JS2': ['YC-P1', 'YC-D1'], 'YC-JR2': ['YC-O1', 'YC-D1'], 'YC-JS9': [] }
  for (const { well } of wells) {
    const ends = downstream(drainsFrom(called(well)))?.endPoint.map(({ usid }) => usid) ?? []
    expect(ends).toEqual(faulty[well] ?? [well.slice(0, 3) + (well.includes('JR') ? 'O1' : 'P1')])
  }
})

test('a trace shows both sides of a loop', () => {
  const lines = upstream([called('sp-s111')])!.showRecords.map(({ coord }) => coord)
  expect(lines).toEqual(expect.arrayContaining(['sp-s108', 'sp-s109', 'sp-s108b'].map((usid) => called(usid).path)))
})

test.each([3, 120, 9000])('a query of %i m finds what a search through all features finds', (metres) => {
  const point = { x: 42299, y: 29939 }
  const all = featuresOf().filter(({ path }) => distance(point, path) <= metres)
  // Two empty sets would match and prove nothing.
  expect(all).not.toEqual([])
  // Without 农污 the farm facilities within 9000 m would be missing.
  expect(new Set(near(point, metres, { nature: '农污' }))).toEqual(new Set(all))
})

test('an area finds a pipe that only passes through it', () => {
  // Pipe s1 runs from x 42700 to 42730, so neither end lies in this square.
  const found = inside('POLYGON ((42710 30183,42712 30183,42712 30185,42710 30185,42710 30183))')
  expect(found.map(({ fields }) => fields.usid)).toEqual(['s1'])
})
