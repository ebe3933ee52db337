/*
 * Checks the editing of an order's range on two pipes, AB and BC, that share well B. Taps go
 * through `toggled`, and `told` writes a list as one string, so that an expectation shows order,
 * additions and cancellations together.
 */
import { expect, it } from 'vitest'
import { infoOf } from '../order/orderInfo'
import type { MarkedFacility } from '../records'
import { changesOf, marked, rangeOf, recount, toggled, withOwnTaps } from './areaEdit'

const well = (usid: string) => ({ usid, layerName: 'PS_WELL_ZY' })
const pipe = (startUsid: string, endUsid: string) => ({
  ...{ usid: startUsid + endUsid, layerName: 'PS_PIPE_ZY', length: 30, startUsid, endUsid },
  rltQsPoints: [well(startUsid), well(endUsid)],
})
const network = { lines: [pipe('A', 'B'), pipe('B', 'C')], points: ['A', 'B', 'C'].map(well) }
const options = marked(network, 'add')
const tap = (list: MarkedFacility[], usid: string) =>
  toggled(
    list,
    options.find((one) => one.usid === usid)!,
    options,
  )
/**
 * `+` is an added entry, `-` a cancelled one, and no sign an entry of the order that still counts.
 */
const told = (list: MarkedFacility[]) =>
  list.map(({ usid, _type, _selected }) => (_type === 'add' ? '+' : _selected ? '' : '-') + usid).join(' ')

it('adds a pipe with its wells, and takes back only those that no other pipe needs', () => {
  const both = tap(tap([], 'AB'), 'BC')
  expect(told(both)).toBe('+BC +C +AB +A +B')
  // B stays because BC still starts there; A has no other pipe.
  expect(told(tap(both, 'AB'))).toBe('+BC +C +B')
})

it('cancels and restores a pipe of the order itself', () => {
  const cancelled = tap(rangeOf(network), 'AB')
  expect(told(cancelled)).toBe('-AB BC -A B C')
  expect(changesOf(cancelled)).toMatchObject({
    lstAddLine: [],
    lstDeleteLine: [{ usid: 'AB' }],
    lstDeletePoint: [{ usid: 'A' }],
  })
  expect(told(tap(cancelled, 'AB'))).toBe('AB BC A B C')
})

it('lays a stored log over the range', () => {
  const log = {
    id: 1,
    reportId: 1,
    statusText: '验收过程' as const,
    lstAddLine: [pipe('C', 'D'), pipe('B', 'C')],
    lstDeletePoint: [well('A')],
  }
  // CD is new to the range and goes to the front. BC is already in it, so the log's entry takes
  // its place without moving.
  expect(told(rangeOf(network, log))).toBe('+CD AB +BC -A B C')
})

it('adds to a colleague’s edit what the user has tapped, and nothing else', () => {
  const before = rangeOf(network)
  const cancelled = tap(before, 'AB')
  const colleague = rangeOf(network, { id: 1, reportId: 1, statusText: '清疏过程', lstAddLine: [pipe('C', 'D')] })
  expect(told(withOwnTaps([before], cancelled, colleague))).toBe('-AB -A +CD BC B C')
  expect(withOwnTaps([before], before, colleague)).toEqual(colleague)
  // CD is in the picture before but not in the user's list, so its absence counts as his tap and
  // removes it.
  expect(told(withOwnTaps([colleague], before, colleague))).toBe('AB BC A B C')
  // He has added it himself, in a try whose answer was lost, and taken it back since.
  expect(told(withOwnTaps([before, colleague], before, colleague))).toBe('AB BC A B C')
})

it('counts the edit alone while dredging, and builds on that when accepting', () => {
  const { formData } = infoOf({ planclLength: 500, actualPersonNum: 4, actualDesiltNum: 2, auditDesiltNum: 1.5 })
  recount(formData, '清疏过程', rangeOf(network), { addLong: 60.3, deleteLong: 0.1 })
  recount(formData, '验收过程', tap(rangeOf(network), 'AB'), { addLong: 0, deleteLong: 30 })
  // Dredged length is 60.3 - 0.1 = 60.2, and the accepted one 60.2 + 0 - 30 = 30.2. Cancelling AB
  // takes well A along, which leaves 2 of 3. The blank accepted headcount copies 4, while the 1.5
  // already entered stays.
  expect(formData.map(({ actual, audit }) => [actual, audit])).toEqual([
    [60.2, 30.2],
    [3, 2],
    [0, 0],
    [4, 4],
    [2, 1.5],
  ])
})
