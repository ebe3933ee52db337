/*
 * Sends log records to a local back end and reads them back from the query of its last request,
 * once through `logEvent` and once through the service itself.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported here because a static import would be evaluated before the back end has started.
 */
const { logEvent, logService } = await import('./logService')

const written = () => Object.fromEntries(new URL(backEnd.last().url, 'http://localhost').searchParams)

test('a record tells who did what, on which phone', async () => {
  localStorage.setItem('zelkUserName', 'chenjing')
  localStorage.setItem('appVersion', '2.15.47')
  // Returns nothing to await, hence the polling until the request has arrived.
  logEvent(3, '管网地图')
  await expect.poll(written).toEqual({
    type: '3',
    funName: '管网地图',
    loginName: 'chenjing',
    clientVersion: 'Android-2.15.47',
  })
})

test('nobody has to mind a record that cannot be sent, but whoever does is told', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  backEnd.answers({ status: 500, body: '' })
  const saved = logService.saveSystemLog({ msg: '[FE]error(appIndex)定位失败：超时' })
  // Were the failure nobody's, the test run would end here with an unhandled rejection.
  await expect.poll(written).toEqual({ msg: '[FE]error(appIndex)定位失败：超时' })
  await expect(saved).rejects.toMatchObject({ status: 500 })
})
