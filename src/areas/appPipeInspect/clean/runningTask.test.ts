/*
 * Runs `isOver` against a local back end to pin down which answers end a task, which leave it
 * undecided, and which reject.
 */
import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported dynamically, because static imports would be evaluated before the back end has started.
 */
const { setToken } = await import('@/net/serviceUrl')
const { isOver } = await import('./runningTask')

const refusal = { success: false, msg: '没有权限' }
const unread = '未能读取最新内容，请重试'
test.each([
  ['tells its end', { body: { success: true, data: { status: '待审核' } } }, true],
  ['refuses to tell', { body: refusal }, undefined],
  ['refuses with a page', { status: 403, body: '<html>' }, undefined],
  ['fails', { status: 500, body: refusal }, undefined],
  ['is out of reach', { status: 503, body: refusal }, '没有权限'],
  ['hangs up', {}, unread],
  ['lies behind a page', { body: '<html>' }, ''],
  ['no longer knows the session', { body: { success: false, msg: '权限验证失败' } }, '权限验证失败'],
])('a task whose server %s', async (_, answer, expected) => {
  setToken('T1')
  backEnd.answers(answer)
  // A rejection is turned into its message, so one comparison covers both outcomes.
  expect(await isOver({ id: 1 }).catch(({ msg }) => msg)).toBe(expected)
})
