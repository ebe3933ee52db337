/*
 * Tests that submitted records are linked to the running patrol and cleaning task, and what the
 * user hears when that fails. Requests go to a test back end, whose answers each test sets; links
 * collects the addresses asked for, and toasts() the messages shown. Both lists are emptied before
 * each test.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { shown } from '@/shell/dialogs'
import { changeUser } from '@/shell/session'
import { startBackEnd } from '@/net/backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported only once the back end has started; static imports would load these modules before it.
 */
const { patrolTaskStore } = await import('./patrolTaskStore')
const { cleanTaskStore } = await import('./cleanTaskStore')
const { setToken, showFailure } = await import('@/net/requestLayer')
const { taskLink } = await import('./taskLink')

/**
 * The remark must not travel: only bizType and bizId are taken from the record, as the expected
 * addresses show.
 */
const order = { bizType: '井盖维修', bizId: 7, remark: 'stays here' }
const submitted = () => Promise.all([taskLink.connectPatrolTask(order), taskLink.connectCleanTask(order)])

const links: string[] = []
const toasts = () => shown.toasts.map(({ text }) => text)

beforeEach(async () => {
  links.length = shown.toasts.length = 0
  backEnd.answers((url) => {
    links.push(decodeURIComponent(url.replace('/srv/vrek', '')))
    return { body: { success: true } }
  })
  await changeUser('chenjing')
  // Comes after the change of user, which would empty both stores. The cast allows a patrol
  // without taskDetail, since linking reads only its id.
  patrolTaskStore.setStartPatrolTaskDetail({ id: 'P1' } as never)
  cleanTaskStore.setStartCleanTaskDetail({ id: 'C1' })
})

test('a record counts towards every task that runs', async () => {
  await submitted()
  // Both requests run side by side, so their order is open until sorted.
  expect(links.sort()).toEqual([
    '/cleanTaskRela/save?bizType=井盖维修&bizId=7&id=C1',
    '/inspectionPerformance/save?bizType=井盖维修&bizId=7&patrolAreaTaskDetailId=P1',
  ])
})

test('the next user has no task running, and nothing is sent', async () => {
  await changeUser('liwei')
  await submitted()
  expect(links).toEqual([])
  expect(toasts()).toEqual([])
})

test('a failed link is told once, and raises no error when nobody waits', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  backEnd.answers({ body: { success: false, msg: '任务不存在' } })
  // Were the failure nobody's, the test run would end here with an unhandled rejection.
  void taskLink.connectCleanTask(order)
  await expect.poll(toasts).toEqual(['井盖维修关联清疏任务失败，请稍后再试'])

  const linked = taskLink.connectPatrolTask({ bizType: '单元监管', bizId: 8 })
  // The link has told its own message by now and marked the error as shown, so this second report
  // adds no toast: two in all, not three.
  await linked.catch((error) => showFailure(error))
  expect(toasts()).toEqual(['井盖维修关联清疏任务失败，请稍后再试', '单元监管关联巡查任务失败，请稍后再试'])

  // The end of the session speaks for itself.
  shown.toasts.length = 0
  setToken('T1')
  backEnd.answers({ status: 401, body: '' })
  await expect(taskLink.connectPatrolTask(order)).rejects.toMatchObject({ expired: true })
  expect(toasts()).toEqual([])
})

test('a link whose answer was lost is looked for before it counts as failed', async () => {
  const value = [{ bizId: order.bizId }]
  const run = { id: 'P1', inspectionPerformance: { lstInspectionPerformance: [{ key: order.bizType, value }] } }
  // The save gets no proper answer, but the patrol's run lists bizId 7 under 井盖维修. The search
  // finds it there, so the link counts as made.
  backEnd.answers((url) =>
    url.includes('inspectionPerformance') ? {} : { body: { success: true, data: { records: [run] } } },
  )
  await taskLink.connectPatrolTask(order)
  expect(toasts()).toEqual([])
})
