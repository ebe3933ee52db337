import { expect, test } from 'vitest'
import { withOwnChanges } from './ownChanges'

interface Report {
  length?: number | string | null
  remark?: string | null
  photos?: string
  files?: { id: string }[]
  links?: { layer: string; well: string }[]
  level?: string
  reason?: string
}

const rules = { lists: ['photos', 'files', 'links'], together: [['level', 'reason']] } satisfies Parameters<
  typeof withOwnChanges<Report>
>[1]

const well = (name: string) => ({ layer: 'WELL', well: name })

test.each<[string, before: Report, entered: Report, now: Report, saved: Report]>([
  ['what he has not touched is the colleague’s', { remark: 'a' }, { remark: 'a' }, { remark: 'b' }, { remark: 'b' }],
  ['what he has changed is his', { remark: 'a' }, { remark: 'c' }, { remark: 'a' }, { remark: 'c' }],
  ['where both have changed it, his stands', { remark: 'a' }, { remark: 'c' }, { remark: 'b' }, { remark: 'c' }],
  ['he has emptied it', { remark: 'a' }, { remark: '' }, { remark: 'b' }, { remark: '' }],
  ['an empty field is not touched', { remark: null }, { remark: '' }, { remark: 'b' }, { remark: 'b' }],
  ['a number is not touched', { length: 30 }, { length: '30' }, { length: 40 }, { length: 40 }],
  ['what the answer leaves out is as it was', { remark: 'a' }, { remark: 'a' }, {}, { remark: 'a' }],
  ['a colleague has emptied it', { remark: 'a' }, { remark: 'a' }, { remark: null }, { remark: null }],
  [
    'what goes together comes from one answer',
    { level: '1', reason: 'low' },
    { level: '1', reason: 'low' },
    { level: '2' },
    { level: '2', reason: undefined },
  ],
  ['a zero is a change', { length: null }, { length: 0 }, { length: 40 }, { length: 0 }],
  ['each adds a photo', { photos: 'a' }, { photos: 'a,c' }, { photos: 'a,b' }, { photos: 'a,b,c' }],
  ['each removes a photo', { photos: 'a,b,c' }, { photos: 'b,c' }, { photos: 'a,b' }, { photos: 'b' }],
  [
    'his order stays while the photos are his',
    { photos: 'a,b' },
    { photos: 'a,c,b' },
    { photos: 'b,a' },
    { photos: 'a,c,b' },
  ],
  ['the first photo', { photos: '' }, { photos: 'a' }, { photos: '' }, { photos: 'a' }],
  ['photos that never came', {}, { photos: undefined }, { photos: 'a' }, { photos: undefined }],
  [
    'photos as records',
    { files: [{ id: 'a' }] },
    { files: [{ id: 'c' }] },
    { files: [{ id: 'a' }, { id: 'b' }] },
    { files: [{ id: 'b' }, { id: 'c' }] },
  ],
  [
    'links without an id',
    { links: [well('a')] },
    { links: [well('a'), well('c')] },
    { links: [well('b')] },
    { links: [well('b'), well('c')] },
  ],
  [
    'a reason goes with its level',
    { level: '1', reason: 'low' },
    { level: '1', reason: 'dry' },
    { level: '2', reason: 'high' },
    { level: '1', reason: 'dry' },
  ],
])('%s', (_, before, entered, now, saved) => {
  expect(withOwnChanges({ before: [before], entered, now }, rules)).toEqual(saved)
})

test('a link that was taken away in a try is put back in the next', () => {
  const [a, b] = [{ links: [well('a')] }, { links: [well('b')] }]
  expect(withOwnChanges<Report>({ before: [a, b], entered: a, now: b }, rules)).toEqual(a)
})
