/*
 * Checks how `nameFile` reads a name from a content-disposition header, without the timestamp in
 * the first table, and how the caller's options change it in the second.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nameFile } from './downLoad'

// Fixes the time that ends up in the expected names.
beforeEach(() => void vi.useFakeTimers({ now: 1_700_000_000_000 }))
afterEach(() => void vi.useRealTimers())

/**
 * The inner dot shows that the ending starts at the last one.
 */
const chinese = encodeURIComponent('管网图 1.2版.pdf')

// "50%.pdf" is no valid escape, so it is taken undecoded; ".." has nothing after its last dot, so
// no ending is found and the name is empty.
test.each([
  ['a name in URI escapes', `attachment;fileName*=UTF-8''${chinese}`, '管网图 1.2版.pdf'],
  ['the same without a star', `attachment;fileName=${chinese}`, '管网图 1.2版.pdf'],
  [
    'both forms, and a field after them',
    `attachment; filename="map.pdf"; filename*=UTF-8''${chinese}; size=9`,
    '管网图 1.2版.pdf',
  ],
  ['quotes', 'attachment; filename="a;b.pdf"; size=9', 'a;b.pdf'],
  ['a plain percent sign', 'attachment; filename=50%.pdf', '50%.pdf'],
  ['a way out of the folder', `attachment;fileName=${encodeURIComponent('../../DCIM/a\\b.jpg')}`, 'b.jpg'],
  ['signs that hide the ending', `attachment;fileName=${encodeURIComponent('a\u202Egpj.\n"exe')}`, 'agpj.exe'],
  ['the folder above', 'attachment;fileName=..', ''],
  ['no ending', 'attachment;fileName=map', ''],
  ['no name', 'attachment', ''],
])('a reply with %s', (_, disposition, name) => {
  expect(nameFile(disposition, { addTimestamp: false })).toBe(name)
})

// Without a `type`, the ending ".pdf" is borrowed from the header.
test.each([
  [{}, '管网图 1.2版_1700000000000.pdf'],
  [{ filename: '台账', type: 'xlsx' }, '台账_1700000000000.xlsx'],
  [{ filename: '台账' }, '台账_1700000000000.pdf'],
  [{ filename: '../台账', addTimestamp: false }, '台账.pdf'],
])('the caller asks for %o', (options, name) => {
  expect(nameFile(`attachment;fileName*=UTF-8''${chinese}`, options)).toBe(name)
})
