import { expect, test } from 'vitest'
import { pushAlias } from './sideTasks'

test.each([
  ['liwei', 'debug', 'liwei'],
  ['debug_liwei', 'debug', 'liwei'],
  ['debugliwei', 'debug', 'debugliwei'],
  // Without a debug word no account is a test account.
  ['li_wei', '', 'li_wei'],
])('%s, debug word "%s": messages go to %s', (account, debugWord, alias) => {
  expect(pushAlias(account, debugWord)).toBe(alias)
})
