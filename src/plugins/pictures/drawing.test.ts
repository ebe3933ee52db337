/*
 * Checks the size that a photo is scaled to before it is drawn.
 */
import { expect, test } from 'vitest'
import { fitInto } from './drawing'

test.each([
  ['as large as the phone takes them', [4032, 3024], [1024, 768]],
  ['upright', [3024, 4032], [576, 768]],
  ['very wide', [4000, 1000], [1024, 256]],
  ['smaller than asked for', [640, 480], [640, 480]],
])('a photo %s keeps its shape and is never blown up', (_, [width, height], [wide, high]) => {
  // 4000 × 1000 scales by min(1, 0.256, 0.768) to 1024 × 256; for 640 × 480 the 1 wins.
  const size = fitInto({ width: width!, height: height! }, { width: 1024, height: 768 })
  expect(size).toEqual({ width: wide, height: high })
})
