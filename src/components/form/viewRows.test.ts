import { expect, test } from 'vitest'
import { labelWidth, partsOf } from './viewRows'

test.each([
  ['业主单位负责人联系方式', ['业主', '单位', '负责人', '联系', '方式'], 7],
  ['污水接驳井氨氮加权数值', ['污水', '接驳井', '氨氮加权', '数值'], 6],
  ['审核通过率(百分比)', ['审核', '通过率(百分比)'], 7],
  ['项目业主方单位', ['项目业主方单位'], 7],
  ['管径', ['管径'], 5],
])('%s is broken between words', (label, parts, width) => {
  expect(partsOf(label)).toEqual(parts)
  expect(Math.floor(labelWidth([{ label }]))).toBe(width)
})
