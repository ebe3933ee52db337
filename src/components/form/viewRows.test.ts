/*
 * Checks where labels may break and how wide their column gets: 7 fits two parts (4 + 3) on one
 * line, and a two-character label still gets 5.
 */
import { expect, test } from 'vitest'
import { labelWidth, partsOf } from './viewRows'

test.each([
  ['业主单位负责人联系方式', ['业主单位', '负责人', '联系方式'], 7],
  ['水面到超声波探头底部距离', ['水面到超声波', '探头底部距离'], 6],
  ['审核通过率(百分比)', ['审核通过率', '(百分比)'], 5],
  ['项目业主方单位', ['项目业主方单位'], 7],
  ['管径', ['管径'], 5],
])('%s is broken between words', (label, parts, width) => {
  expect(partsOf(label)).toEqual(parts)
  expect(Math.floor(labelWidth([{ label }]))).toBe(width)
})
