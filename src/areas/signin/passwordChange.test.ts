import { expect, test } from 'vitest'
import { changeFault } from './passwordChange'

test.each([
  ['  ', 'Abcdefg1', 'Abcdefg1', '请输入原密码'],
  ['Old12345', 'Abc defg1', 'Abc defg1', '请输入新密码，密码不能包含空格'],
  ['Old12345', 'Abcdefg1', '', '请输入确认密码，密码不能包含空格'],
  ['Old12345', 'Old12345', 'Old12345', '新密码与原密码一样'],
  ['Old12345', 'Abcdef!?', 'Abcdef!?', '新密码过于简单，至少包含1位数字和英文字母'],
  ['Old12345', 'abcdefg1', 'abcdefg1', '新密码至少需要大、小写字母、特殊字符、数字任意三类组合'],
  ['Old12345', 'Abcdefg1', 'Abcdefg2', '新密码与确认密码不一致'],
  ['Old12345', 'Abcdefg1', 'Abcdefg1', ''],
])('from "%s" to "%s" and "%s": %s', (password, newPass, checkPass, fault) => {
  expect(changeFault({ password, newPass, checkPass })).toBe(fault)
})
