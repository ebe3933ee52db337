/*
 * Runs the permission check against the browser's plug-ins, with a scripted user in place of the
 * real dialog. Stored answers set the phone's state, and `user` records the questions and decides
 * the replies.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answersKey, setAnswers } from './browser/answers'
import { permissionCheck, PermissionRefused } from './permissionCheck'

/** The user at the phone: what was asked, and what they refuse. */
const user = vi.hoisted(() => ({ asked: [] as string[], refuses: '', busy: false }))

// Vitest moves this call above the imports, which is why `user` is made with `vi.hoisted`.
vi.mock('./browser/askUser', () => ({
  async askUser(question: string) {
    expect(user.busy, 'two questions at once').toBe(false)
    user.busy = true
    user.asked.push(question)
    // Keeps `busy` set past the current turn, so that an overlapping question would trip the check
    // above.
    await new Promise((answer) => setTimeout(answer))
    user.busy = false
    return !(user.refuses && question.includes(user.refuses))
  },
}))

beforeEach(() => {
  // Grants are stored, and would otherwise carry over into the next test.
  localStorage.removeItem(answersKey)
  Object.assign(user, { asked: [], refuses: '' })
})

const freshPhone = () =>
  setAnswers({
    permissions: { WRITE_EXTERNAL_STORAGE: 'ask', ACCESS_COARSE_LOCATION: 'ask', ACCESS_FINE_LOCATION: 'ask' },
  })

test('asks nothing when everything is granted', async () => {
  await permissionCheck()
  expect(user.asked).toEqual([])
})

test('goes on when a fresh phone’s user grants one after the other, and asks once for all time', async () => {
  freshPhone()
  await permissionCheck()
  expect(user.asked).toHaveLength(3)
  await permissionCheck()
  expect(user.asked).toHaveLength(3)
})

test('tells a refusal from a fault, and asks again only for what was refused', async () => {
  freshPhone()
  user.refuses = '大致位置'
  const refusal = await permissionCheck().catch((error: unknown) => error)
  expect(refusal).toBeInstanceOf(PermissionRefused)
  expect(refusal).toHaveProperty('message', '获取定位权限未开启')
  // The refusal came second, yet the third permission was still asked for.
  expect(user.asked).toHaveLength(3)

  user.refuses = ''
  await permissionCheck()
  // Two grants were kept, so only the refused one is asked for again: 3 + 1 = 4.
  expect(user.asked).toHaveLength(4)
})

test.each([
  ['the plug-in fails', { ACCESS_FINE_LOCATION: 'error' }, '权限检查失败,权限服务没有响应'],
  ['the phone lacks the plug-in', { missing: true }, '权限检查失败,手机缺少权限插件'],
] as const)('says what is wrong when %s', async (_, permissions, message) => {
  setAnswers({ permissions })
  const failure = await permissionCheck().catch((error: unknown) => error)
  // Passes for undefined as well; the message check below catches a run that did not reject.
  expect(failure).not.toBeInstanceOf(PermissionRefused)
  expect(failure).toHaveProperty('message', message)
})
