/*
 * Checks what coverRepairService puts on the wire: each test calls the service, then reads the
 * request that the back end for tests received last.
 */
import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Loaded dynamically, since static imports would be evaluated before startBackEnd() runs.
 */
const { default: deployment } = await import('@settings')
const { coverRepairService } = await import('./coverRepairService')
const { setToken } = await import('./requestLayer')
setToken('T1')

test('the outside check of well codes gets a token of its own and never that of the session', async () => {
  await coverRepairService.wellCodeCheck({ code: 'W1' })
  const { url, headers, body } = backEnd.last()
  expect(headers.token).toBe(deployment.wellCodeToken)
  expect(url + body).not.toContain('T1')
  await coverRepairService.getCoverRepairDict()
  expect(backEnd.last().headers.token).toBeUndefined()
})

test.each([
  ['a serial', () => coverRepairService.getCodeInfoBycodeNo('007'), '007'],
  ['an order', () => coverRepairService.getCodeInfoByCoverRepairId(42), '42'],
])('covers are looked up by %s that is the whole body', async (_, ask, body) => {
  await ask()
  // The serial arrives bare, without the quotes that JSON would add.
  expect(backEnd.last().body).toBe(body)
})
