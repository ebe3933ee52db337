import { expect, test } from 'vitest'
import { testPassword, validatePassword } from './passwordRules'

test.each([
  // password, strong enough to keep, mixed enough to choose
  ['12345678', false, false],
  ['abcdefgh', false, false],
  ['Abc123!', false, true],
  ['abcdefg1', true, false],
  ['abcdefg1!', true, true],
  ['Abcdefg1', true, true],
  // Marks outside the seven count for nothing.
  ['abcdefg1#', true, false],
  ['密码密码密码a1', true, false],
])('%s', (password, strong, mixed) => {
  expect([testPassword(password), validatePassword(password)]).toEqual([strong, mixed])
})
