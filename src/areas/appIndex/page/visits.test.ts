/*
 * Plays visits to the page through `arrive`, `settle`, `leave` and `resume`, and notes in `drawn`
 * what reaches the map. A record is kept on arrival and drawn once the module has settled.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import type { MapPage } from './mapPage'
import { pageWithMap, putPanel } from './pageForTests'
import type { HandedRecord } from './visits'

let page: MapPage
let drawn: string[]
const opened = vi.fn()

beforeEach(() => {
  drawn = []
  // Returns nothing, as if no area had been made, so the page does not try to move the view to it.
  const draw = (how: string) => (wkt: string) => void drawn.push(`${how} ${wkt}`)
  page = pageWithMap({
    drawPoint: draw('point'),
    addMapLine: draw('line') as never,
    addMapSurface: draw('area') as never,
  })
  putPanel(page, 'problemDetail', { open: opened.mockClear() })
})

/**
 * The same `opening` without data or order counts as coming back.
 */
const visit = (params: object, opening = '1') => page.arrive({ query: {}, params, opening }, true)
const change: HandedRecord = { type: 'yxtrz', wkt: 'POINT (42795 30184)' }

it('shows what came with the first opening once the module stands, and not again at the next', () => {
  visit({ data: change })
  expect(drawn).toEqual([])
  page.settle()
  expect(drawn).toEqual(['point POINT (42795 30184)'])
  expect(opened).toHaveBeenCalledWith(change)

  page.leave()
  visit({})
  page.settle()
  // The record is still held, but is marked as drawn, so settling again adds nothing.
  expect(drawn).toHaveLength(1)
})

it('goes on where the user was, unless the page was opened anew or with a record', () => {
  expect(visit({ data: change })).toBe(false)
  page.settle()
  page.leave()
  expect(visit({})).toBe(true)
  page.resume()
  expect(drawn).toHaveLength(1)
  // A record makes it a new visit even under opening "1"; "2" is new at first and a return the
  // second time.
  expect([visit({ data: change }), visit({}, '2'), visit({}, '2')]).toEqual([false, false, true])
  // The new opening "2" has dropped the record.
  expect(page.handedOver).toBeUndefined()
})

it('draws a record once when it is also told while the page is out of sight', () => {
  visit({})
  page.settle()
  page.leave()
  // Out of sight it is only stored; the visit then replaces it with the same record, and settling
  // draws once.
  page.showRecord(change)
  visit({ data: change })
  page.settle()
  expect(drawn).toHaveLength(1)
})

// The text decides between point and line for "yxtrz". A null `wkt` becomes an empty string, which
// is no point, hence "line " with nothing behind it.
it.each([
  { record: { type: 'yxtrz', wkt: 'LINESTRING (1 1, 2 2)' }, shows: ['line LINESTRING (1 1, 2 2)'] },
  { record: { type: 'gwwt', wkt: 'POLYGON ((1 1))' }, shows: ['area POLYGON ((1 1))'] },
  { record: { type: 'other', wkt: 'POINT (1 1)' }, shows: [] },
  { record: { type: 'yxtrz', wkt: null }, shows: ['line '] },
])('draws a record of type $record.type', ({ record, shows }) => {
  visit({})
  page.settle()
  page.showRecord(record)
  expect(drawn).toEqual(shows)
})

it('locates the area of an order that the page was opened for', () => {
  visit({ order: { id: 1, wkt: 'POLYGON ((1 1))' } })
  page.settle()
  expect(drawn).toEqual(['area POLYGON ((1 1))'])
})
