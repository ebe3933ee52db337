import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { happen } from '@/plugins/browser/events'
import { deviceReady } from '@/plugins/device'
import { shown } from '@/shell/dialogs'
import { update } from './hotUpdate'
import { signinState } from './signinState'

const phone = vi.hoisted(() => ({ fetchRelease: vi.fn(), isReleaseReady: vi.fn(), installRelease: vi.fn() }))
const log = vi.hoisted(() => ({ logEvent: vi.fn() }))
vi.mock('@/plugins/contentUpdate', () => phone)
vi.mock('@/net/logService', () => log)

beforeAll(() => deviceReady.then(() => {}))
beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
  shown.dialogs.splice(0)
})

/** Long enough for the ring to go, too short for the download to be given up. */
const aMoment = () => vi.advanceTimersByTimeAsync(2000)

test.each([
  [
    { title: '下载更新包失败', message: '手机剩余空间不足，请先清理手机空间', cancelText: undefined },
    () => phone.fetchRelease.mockRejectedValue({ code: -12, storage: true }),
  ],
  [
    { title: '检查更新包失败', message: '[错误代码:3]\n建议您再试一次，或退出后重启app', cancelText: '退出' },
    () => phone.isReleaseReady.mockRejectedValue({ code: 3 }),
  ],
  [
    { title: '安装更新包失败', message: '建议您再试一次，或退出后重启app', cancelText: '退出' },
    () => phone.installRelease.mockRejectedValue({ code: 4 }),
  ],
])('%o', async (question, goWrong) => {
  phone.fetchRelease.mockResolvedValue('loaded')
  phone.isReleaseReady.mockResolvedValue(true)
  goWrong()
  void update()
  await aMoment()
  expect(shown.dialogs).toMatchObject([question])
  expect(shown.locks).toEqual([])
})

test('an attempt that was given up may answer late: only the present one counts', async () => {
  const answers: ((answer: string) => void)[] = []
  phone.fetchRelease.mockImplementation(() => new Promise((answer) => answers.push(answer)))
  const updated = update()
  await aMoment()
  happen(window, 'resume')
  await aMoment()
  expect(shown.dialogs).toMatchObject([{ message: '更新时请不要切换app，建议您再试一次，或退出后重启app' }])
  expect(log.logEvent).toHaveBeenCalledWith(4, 'APP版本更新错误', { clientBrowser: '用户更新时切换后台' })
  shown.dialogs[0]!.answer(true)

  await aMoment()
  answers[0]!('nothing')
  await aMoment()
  expect(signinState.showUpdatePercentage).toBe(true)
  answers[1]!('nothing')
  await aMoment()
  expect(await updated).toBe(true)
})
