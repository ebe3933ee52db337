/*
 * Joins the words of each head and expects `wordsOf` to split them the same way, with no character
 * lost.
 */
import { expect, test } from 'vitest'
import { wordsOf } from './tableColumns'

test('a head breaks between its words', () => {
  const heads = [
    ['已监管', '次数'],
    ['单元数'],
    ['已监管', '污水', '接驳井', '氨氮', '加权', '浓度', '(mg/L)'],
    ['浓度', '异常', '(低)'],
    ['未整改、', '未报区'],
    ['中区', '分公司'],
    ['设计', '方案及', '施工', '造成'],
    ['2026-12-25'],
  ]
  expect(heads.map((words) => wordsOf(words.join('')))).toEqual(heads)
})
