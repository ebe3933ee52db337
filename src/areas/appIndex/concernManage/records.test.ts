/*
 * Pins down the rules for samples, notes and readings: which code a sample gets, how the notes of
 * two people are merged, and which reading a slot shows. `sample` gives its samples the same place
 * and time unless told otherwise, so a case spells out only what it is about.
 */
import { expect, it } from 'vitest'
import { slots, valuesBySlot } from './levels'
import {
  codeAmong,
  createNotes,
  freeCode,
  isSampledThatDay,
  newSample,
  remarkFor,
  sampleOf,
  sortedByCode,
  storedSample,
} from './records'

const sample = (codeNo: string, name = codeNo, time = '2026-03-02 10:00:00') =>
  newSample({ codeNo, name, x: 1, y: 2 }, time)

it('gives a new place the first free letter, and none to the 27th', () => {
  expect(freeCode([sample('+'), sample('B')])).toBe('A')
  expect(freeCode([...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'].map((code) => sample(code)))).toBeUndefined()
})

// The two B samples must keep their given order, and the one without a code goes behind the
// letters instead of being dropped.
it('sorts by code and loses no sample', () => {
  const sorted = sortedByCode([sample('', 'odd'), sample('B', 'b1'), sample('A'), sample('B', 'b2'), sample('+')])
  expect(sorted.map(({ name }) => name)).toEqual(['+', 'A', 'b1', 'b2', 'odd'])
})

// Names are compared without outer spaces and times by calendar day: 10:00 and 23:00 match,
// midnight begins a new day.
it('knows a second sample of one name and day', () => {
  expect(isSampledThatDay([sample('A', '井')], sample('B', ' 井 ', '2026-03-02 23:00:00'))).toBe(true)
  expect(isSampledThatDay([sample('A', '井')], sample('A', '井', '2026-03-03 00:00:00'))).toBe(false)
})

it('notes only the latest change of state', () => {
  const stored = { stateText: '可疑', workInfo: '{"remark":" 已取样 "}' }
  expect(remarkFor('问题', 'T', stored)).toBe('已取样\n状态修改为问题：T')
  expect(remarkFor('可疑', 'T', stored)).toBe('已取样')
  expect(remarkFor('可疑', 'T')).toBe('可疑：T')
})

// The stored B lies at x 8 and the added one at x 1, so it gets C, the first free letter. "+" is
// kept wherever it lies.
it('gives a new place another code when a colleague has taken it, and a further sample the code of its place', () => {
  const stored = [sample('A'), { ...sample('B'), x: 8 }]
  expect(codeAmong(stored, sample('A'))).toBe('A')
  expect(codeAmong(stored, sample('B'))).toBe('C')
  expect(codeAmong(stored, { ...sample('+'), x: 8 })).toBe('+')
})

// Each row holds the text entered, the notes the form began with, those stored now, and what must
// be saved. In the last one "d" does not begin with "a", so it replaces everything.
it.each([
  ['nothing was added', 'a', 'a', 'a\nb', 'a\nb'],
  ['each has added a line', 'a\nc', 'a ', 'a\nb', 'a\nb\nc'],
  ['the first lines of both', 'c', '', 'b', 'b\nc'],
  ['a short word that he has used, too', 'a\nc', 'a', 'a\nbcd', 'a\nbcd\nc'],
  ['what was written anew stands', 'd', 'a', 'a\nb', 'd'],
])('lays notes over those of a colleague: %s', (_, entered, before, now, saved) => {
  const notes = createNotes()
  notes.begin(before)
  expect(notes.over(entered, now)).toBe(saved)
})

// Each case repeats a save whose first try sent "a, b, c" on separate lines. If the stored notes
// begin with that text, it is swapped for the "a, b" it was laid over: a colleague's "e" then
// follows "b", and the user's own lines come last.
it.each([
  ['the same once more', 'a\nc', 'a\nb\nc', 'a\nb\nc'],
  ['more', 'a\nc and d', 'a\nb\nc', 'a\nb\nc and d'],
  ['behind a colleague', 'a\nc and d', 'a\nb\nc\ne', 'a\nb\ne\nc and d'],
  ['nothing had arrived', 'a\nc', 'a\nb', 'a\nb\nc'],
])('doubles no notes after a lost answer: %s', (_, entered, now, saved) => {
  const notes = createNotes()
  notes.begin('a')
  expect(notes.over('a\nc', 'a\nb')).toBe('a\nb\nc')
  expect(notes.over(entered, now)).toBe(saved)
})

// The remark is stored in a different place each way, and `sampleOf` has to find it in both.
it.each(['alone', 'withPoint'] as const)('reads back a sample that was saved %s', (way) => {
  const own = { ...sample('A'), COD: '120', remark: '浑浊' }
  expect(sampleOf({ ...storedSample(own, way), id: 7 })).toEqual({ ...own, id: 7 })
})

// 10:03 falls between two slots, 10:05:20 comes before 10:05:50, and the last reading belongs to
// another day. Only value 1 is left.
it('shows the first reading of each slot of the day, and no other', () => {
  const readings = ['02 10:03:00', '02 10:05:20', '02 10:05:50', '01 10:10:00'].map((time, value) => ({
    deviceUpdateTime: `2026-03-${time}`,
    value,
  }))
  const shown = valuesBySlot(readings, '2026-03-02').flatMap((value, at) =>
    value === undefined ? [] : [[slots[at], value]],
  )
  expect(shown).toEqual([['10:05', 1]])
})
