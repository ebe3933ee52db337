/*
 * Checks how the version text is split at semicolons into slides of two lines, with a leading
 * semicolon leaving the text whole and empty parts kept.
 */
import { expect, it } from 'vitest'
import { noticeSlides } from './versionNotice'

it.each([
  ['没有更新内容', undefined, []],
  ['地图更快', '地图更快', [['地图更快']]],
  [';地图更快', ';地图更快', [[';地图更快']]],
  ['a;b;c', 'a;b;c', [['a', 'b'], ['c']]],
  [
    'a;;c;',
    'a;;c;',
    [
      ['a', ''],
      ['c', ''],
    ],
  ],
])('turns "%s" into slides of two', (_, versionDetail, slides) => {
  expect(noticeSlides({ versionInfo: '2.15.47', versionDetail })).toEqual(slides)
})

it('says nothing about a version without a name', () => {
  // Either a missing name or a missing version gives no slides.
  expect(noticeSlides({ versionDetail: 'a' })).toEqual([])
  expect(noticeSlides(null)).toEqual([])
})
