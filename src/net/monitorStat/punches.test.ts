/*
 * Runs the check-in calls against a local back end, looking at the token they send and at what
 * becomes of each kind of answer. The modules are loaded only once that back end has started, and
 * are then shared by the tests. Both tokens are set anew before each test, so none depends on what
 * another left behind.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { startBackEnd } from '../backEndForTests'

let backEnd: Awaited<ReturnType<typeof startBackEnd>>
let punches: typeof import('./punches').punches
let deployment: typeof import('@settings').default
let layer: typeof import('../requestLayer')

beforeAll(async () => {
  backEnd = await startBackEnd()
  deployment = (await import('@settings')).default
  layer = await import('../requestLayer')
  punches = (await import('./punches')).punches
})
beforeEach(() => {
  layer.setToken('own')
  deployment.punchLogToken = ''
})
afterAll(() => backEnd.stop())

const days = { reportTimeStart: '2026-05-01', reportTimeEnd: '2026-05-01', pageNumber: 1, pageSize: 9999 }
const sent = () => Object.fromEntries(new URLSearchParams(backEnd.last().url.split('?')[1]))

test('a token of its own goes with the log of everybody, and with nothing else', async () => {
  await punches.getMonitorCheckHistory({ ...days, checkStatus: '缺卡' })
  expect(sent()).toMatchObject({ ...days, pageNumber: '1', pageSize: '9999', checkStatus: '缺卡', token: 'own' })
  // `punches` reads this same object at each call, so the change takes effect without loading it
  // again.
  deployment.punchLogToken = 'log'
  await punches.getMonitorCheckHistory({ ...days, checkStatus: '缺卡' })
  expect(sent().token).toBe('log')
  expect(backEnd.last().url).not.toContain('own')
  // Without `checkStatus` in the query the session's token goes out, although the other one is
  // still set.
  await punches.getMonitorCheckHistory({ ...days, loginName: 'liwei' })
  expect(sent().token).toBe('own')

  // That it is no longer valid does not end the user's session.
  backEnd.answers({ body: { success: false, msg: '权限验证失败' } })
  await expect(punches.getMonitorCheckHistory({ ...days, checkStatus: '缺卡' })).rejects.toBeDefined()
  expect(layer.getToken()).toBe('own')
})

// A row holds a name, the body sent and the result expected. `data` wins when there is any; the
// last row is rejected inside and turned into its `msg`.
test.each([
  ['the stored record', { success: true, data: { id: 7, checkPoint: '猎德' } }, { id: 7, checkPoint: '猎德' }],
  ['a mere success', { success: true }, { success: true }],
  ['a refusal inside an answer', { success: true, data: { msg: '今日已打卡' } }, { msg: '今日已打卡' }],
  ['a refusal', { success: false, msg: '今日已打卡' }, { msg: '今日已打卡' }],
])('a check-in is answered with %s', async (_, body, answer) => {
  backEnd.answers({ body })
  // `toEqual` ignores undefined fields, so the mere success matches although its result also has
  // an empty `msg`.
  expect(await punches.submitMonitorCheckLog({ checkPoint: '猎德' })).toEqual(answer)
})

test('a check-in that nobody has answered has failed', async () => {
  backEnd.answers({ status: 502, body: 'Bad Gateway' })
  // Only a refusal with status 200 becomes an answer; 502 is thrown on.
  await expect(punches.submitMonitorCheckLog({ checkPoint: '猎德' })).rejects.toMatchObject({ status: 502 })
})
