/*
 * Runs condition texts against three small records and compares the ids that pass, then checks
 * that malformed texts are refused.
 */
import { expect, test } from 'vitest'
import { readCondition } from './condition'

/**
 * The review status is a number, a text and missing in turn: compared as texts, 0 equals '0' and a
 * missing one equals ''.
 */
const records = [
  { id: 'a', district: '天河区', type: '断头', reviewStatus: 0 },
  { id: 'b', district: '越秀区', type: '逆坡', reviewStatus: '1' },
  { id: 'c', district: "O'B", type: '大管接小管 (50%)' },
]

// "and" binds tighter than "or": without brackets, b fails because its status is '1', while a
// passes by its type alone.
test.each([
  ['', 'abc'],
  ['-1', ''],
  ['1=1', 'abc'],
  ["district = '天河区'", 'a'],
  ["district= '天河区'or district='越秀区'", 'ab'],
  ['reviewStatus = 0', 'a'],
  ["reviewStatus = ''", 'c'],
  ["district<> '天河区' AND district<>'越秀区'", 'c'],
  ["district = 'O''B'", 'c'],
  ["type like '%管%'", 'c'],
  ["type like '断%'", 'a'],
  ["type like '大管接小管 (50%)'", 'c'],
  ["type='断头' or type='逆坡' and reviewStatus='0'", 'a'],
  ["(type='断头' or type='逆坡') and (reviewStatus = '1')", 'b'],
  ["((REPORTID='1') or (REPORTID='2'))", ''],
])('%s lets %s through', (text, ids) => {
  expect(
    records
      .filter(readCondition(text))
      .map(({ id }) => id)
      .join(''),
  ).toBe(ids)
})

test.each([
  "district = '天河区",
  'district = ',
  'district',
  "(id='a'",
  "id='a') or (id='b'",
  "id='a' id='b'",
  "id > 'a'",
  "= 'a'",
])('%s is refused', (text) => expect(() => readCondition(text)).toThrow('无法识别的查询条件'))
