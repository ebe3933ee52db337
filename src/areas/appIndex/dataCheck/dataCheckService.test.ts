import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
const { dataCheckService } = await import('./dataCheckService')

test('the list of open orders is kept until an order changes', async () => {
  // Counts the readings of the list, so an order's id tells which reading it came from.
  let fetched = 0
  backEnd.answers((url) => {
    const isList = url.includes('appGetUnhandleCheckList')
    return { body: { success: true, data: isList ? [{ id: ++fetched }] : 'done' } }
  })
  const first = async (refresh?: boolean) => (await dataCheckService.getUnHandleList(refresh))[0]!.id
  expect([await first(), await first(), await first(true), await first()]).toEqual([1, 1, 2, 2])

  await dataCheckService.replyOrder({ approvalId: 5, reply: '已核查' })
  expect(Object.fromEntries(new URL(backEnd.last().url, 'http://x').searchParams)).toMatchObject({
    approvalId: '5',
    reply: '已核查',
    state: '3',
  })
  expect(await first()).toBe(3)

  // What was on its way when an order changed may not tell of it.
  const [early] = await Promise.all([first(true), dataCheckService.batchChangeXzProblemReport({ postList: '[]' })])
  // The early list has id 4. Whichever answer comes first, the change leaves nothing kept, so this
  // reads again and gets 5.
  expect(await first()).toBeGreaterThan(early as number)
})

test('a code 200 without success is a failure', async () => {
  backEnd.answers({ body: { code: 200, success: false, msg: '工单已处理' } })
  await expect(
    dataCheckService.sendXZProblemReport({ xzProblemReportId: 1, receiveUser: 2, receviceUserName: '' }),
  ).rejects.toMatchObject({ msg: '工单已处理' })
})
