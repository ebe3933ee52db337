/*
 * Checks ü, a name taken twice over, mixed scripts and a character that the table lacks.
 */
import { expect, test } from 'vitest'
import { freeLoginName } from './loginNames'

const taken = ['wangfang', 'wangfang2']

test.each([
  ['吕晓燕', 'lvxiaoyan'],
  ['王芳', 'wangfang3'],
  ['Anna 李', 'annali'],
  ['龘', 'yonghu'],
])('%s becomes %s', (name, loginName) => {
  expect(freeLoginName(name, (candidate) => taken.includes(candidate))).toBe(loginName)
})
