import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
const { cleanOrderService } = await import('./cleanOrderService')
const { earthRiskService } = await import('./earthRiskService')
const { outletProblemService } = await import('./outletProblemService')

const handling = { id: 42, dueType: '回退问题', dueResultDescription: 'a&b', lstFileUpload: '1,2' } as const

// Operations that look alike, and whose servers want the same thing under another name or in another place.
test.each([
  ['/workOrder/delete', 'id=42', () => cleanOrderService.deleteOrderById(42)],
  ['/workOrder/getLinePointById', 'orderId=42', () => cleanOrderService.getLinePointById(42)],
  ['/sunkenRisk/delete', 'ids=42', () => earthRiskService.deleteOrderById(42)],
  ['/sunkenRisk/getSunkenLineById', 'id=42', () => earthRiskService.getLinePointById(42)],
  [
    '/spoutProblemReport/dueProblemReport?id=42&dueType=回退问题&dueResultDescription=a%26b&lstFileUpload=1%2C2',
    '{}',
    () => outletProblemService.dueProblemReport(handling, {}),
  ],
])('%s gets %s', async (url, body, ask) => {
  // Where there is nothing to tell, the caller hears so and doesn't wait.
  backEnd.answers({ body: { success: true, data: null } })
  expect(await ask()).toBeNull()
  const asked = backEnd.last()
  expect(decodeURI(asked.url)).toContain(`/srv/vrek${url}`)
  expect(asked.body).toContain(body)
})
