/*
 * Runs `commonService` against a local server to check which replies count as failures and what is
 * sent.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { eventBus } from '@/shell/eventBus'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported only now, because starting the server sets the window's address.
 */
const { commonService } = await import('./commonService')
const { getToken, setToken } = await import('./requestLayer')
vi.spyOn(console, 'error').mockImplementation(() => {})
beforeEach(() => setToken('T1'))

// Both calls get the same reply: strict judging wants `success` to be 1, while the loose one is
// content with code 200.
test('a name is looked up strictly, a facility on the map loosely', async () => {
  backEnd.answers({ body: { success: false, code: 200, data: { records: [] } } })
  await expect(commonService.getFuzzyNames('人民路')).rejects.toMatchObject({ reply: { code: 200 } })
  await expect(commonService.getFuzzyNamesByFacility({ fuzzyName: '人民路' })).resolves.toEqual({ records: [] })
})

test('a search never ends the session', async () => {
  const ended = vi.fn()
  eventBus.on('loginTimeout', ended)
  backEnd.answers({ body: { success: false, msg: '权限验证失败' } })
  await expect(commonService.getUnitByKeyword({ keyword: '学校' })).rejects.toMatchObject({ msg: '权限验证失败' })
  expect(ended).not.toHaveBeenCalled()
  expect(getToken()).toBe('T1')
})

test('a place is asked for by its name and id alone', async () => {
  backEnd.answers({ body: { success: true } })
  const hit = { name: '人民路', oid: 7, type: '点' }
  await commonService.positionByName2(hit)
  // The server records only path and query, which `URL` cannot parse without a base.
  const { searchParams } = new URL(backEnd.last().url, 'http://x')
  // `type` must be missing here, though the hit carries it.
  expect([...searchParams.keys()]).toEqual(['token', 'r', 'name', 'oid'])
})
