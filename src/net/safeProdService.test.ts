/*
 * Checks two request styles end to end. A query goes out as a GET with the token, an `r` number
 * and its fields in the address, and yields only the reply's `data`; a command carries the same
 * things in its body and yields the whole reply, even a refusal. Both tests share one back end and
 * the token set before them.
 */
import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported dynamically because static imports are hoisted: this way the back end is already
 * running when these modules are evaluated.
 */
const { safeProdService } = await import('./safeProdService')
const { setToken } = await import('./requestLayer')
setToken('T1')

test('a query carries its fields in the address and hands over the data', async () => {
  backEnd.answers({ body: { success: true, data: [{ pumpName: '一号泵站' }] } })
  expect(await safeProdService.getOneInfoPump({ pumpStationId: 7 })).toEqual([{ pumpName: '一号泵站' }])
  expect(backEnd.last().method).toBe('GET')
  // `r` differs from call to call, so the pattern takes any number, also one in exponent form such
  // as 5e-7.
  expect(backEnd.last().url).toMatch(/\/pumpStationInfo\/getOneInfo\?token=T1&r=[\d.e-]+&pumpStationId=7$/)
})

test('a command is a form, and a refusal is for the caller to judge', async () => {
  const refusal = { success: false, msg: '分公司无片区' }
  backEnd.answers({ body: refusal })
  expect(await safeProdService.getPipeRelateInfo({ companyId: '3' })).toEqual(refusal)
  const { url, body } = backEnd.last()
  expect(url).toMatch(/\/pipeMaintInfo\/getPipeRelateInfo$/)
  expect(body).toMatch(/^token=T1&r=[\d.e-]+&companyId=3$/)
})
