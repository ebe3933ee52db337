/*
 * Runs the checks of the reset form field by field. Each row lays a few values over an empty form,
 * calls the check of the one field it names, and expects that exact message, or an empty text
 * where the value passes.
 */
import { expect, test } from 'vitest'
import { emptyForm, faultOf, type ResetForm } from './resetPassword'

test.each<[keyof ResetForm, Partial<ResetForm>, string]>([
  ['loginName', { loginName: ' ' }, '请输入姓名'],
  ['loginName', { loginName: 'liwei' }, ''],
  ['departments', {}, '请选择所属部门'],
  ['departments', { departments: [2, 200, 202] }, ''],
  ['phone', {}, '请输入手机号码'],
  ['phone', { phone: '1380000000' }, '手机号码格式不正确'],
  ['phone', { phone: '138000000022' }, '手机号码格式不正确'],
  ['phone', { phone: '1380000 002' }, '手机号码格式不正确'],
  ['phone', { phone: '13800000002' }, ''],
  ['phoneCode', {}, '请输入验证码'],
  ['password', { password: '         ' }, '请输入密码，密码不能包含空格'],
  ['password', { password: 'Abcde1!' }, '长度至少8位数'],
  ['password', { password: 'abcdefg1' }, '密码至少需要大、小写字母、特殊字符、数字任意三类组合'],
  ['password', { password: 'Abcdefg1' }, ''],
  ['checkPass', { checkPass: ' ' }, '请再次输入密码，密码不能包含空格'],
  ['checkPass', { password: 'Abcdefg1', checkPass: 'Abcdefg2' }, '两次输入密码不一致!'],
  ['checkPass', { password: 'Abcdefg1', checkPass: 'Abcdefg1' }, ''],
])('%s of %o: %s', (field, form, fault) => {
  // Later values win in the spread. A comparing checkPass row brings its own password, since that
  // check reads both fields.
  expect(faultOf[field]({ ...emptyForm(), ...form })).toBe(fault)
})
