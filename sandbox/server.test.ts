// @vitest-environment node
import { Window } from 'happy-dom'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { aesHelper } from '../src/areas/signin/aesHelper'
import { accounts } from './accounts'
import { companies } from './organisation'
import { startSandbox, type Sandbox } from './server'
import { resetSandbox } from './state'

// The app's own requests against the real server: both have to speak the same language.
let sandbox: Sandbox
/**
 * Only types are taken here. The values arrive in beforeAll, since the app's modules have to be
 * loaded after the browser globals are in place.
 */
let api: (typeof import('../src/session/userApi'))['userApi']
let setToken: (typeof import('../src/net/requestLayer'))['setToken']

// The order matters: the server has to be listening before its address is known, the window takes
// its location from that address, and the module registry is emptied after the globals are stubbed
// so that the app's modules load afresh and find them. Port 0 lets the system choose a free port.
beforeAll(async () => {
  sandbox = await startSandbox({ port: 0, host: '127.0.0.1', site: 'public' })
  const { XMLHttpRequest, location } = new Window({ url: sandbox.address })
  vi.stubGlobal('XMLHttpRequest', XMLHttpRequest)
  vi.stubGlobal('location', location)
  vi.resetModules()
  api = (await import('../src/session/userApi')).userApi
  setToken = (await import('../src/net/requestLayer')).setToken
})
afterAll(() => sandbox.close())
// State and token are shared by all tests in here, so both are put back before each one. The real
// clock returns first, because the test of the image code's lifetime leaves a faked Date behind.
beforeEach(() => {
  vi.useRealTimers()
  resetSandbox()
  setToken('')
})

/**
 * Without an order this is a GET, by default for the desk's state; with one it is a JSON POST. The
 * HTTP status is not looked at, so a refusal comes back as an ordinary value.
 */
const desk = async (action = 'state', order?: object) => {
  const options = order && {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(order),
  }
  return (await fetch(`${sandbox.address}/desk/api/${action}`, options)).json()
}

/**
 * Encrypts the password as the login call expects it and keeps the new token for the requests that
 * follow. When the login is refused, it throws before setToken, and the token in use stays as it
 * was.
 */
const signIn = async ({ username = 'chenjing', password = 'Velmora2024', vcode = '', vtext = '0000' } = {}) => {
  const rest = { hasParam: 1, clientIP: '', clientOS: 'Android手机', clientBrowser: '', clientType2: 'app' } as const
  const answer = await api.login({ username, password: aesHelper.encrypt(password), vcode, vtext, ...rest })
  setToken(answer!.token!)
  return answer!.token!
}

test('a person gets from the image code over the SMS code to the menu', async () => {
  const { code, img } = await api.getCode()
  // Characters 24 to 59 and 120 to 155 of the image text are left out before decoding. Bytes 1 to
  // 3 of the result must then spell PNG, as in the signature of any PNG file.
  const picture = Buffer.from(img.slice(0, 24) + img.slice(60, 120) + img.slice(156), 'base64')
  expect(picture.subarray(1, 4).toString()).toBe('PNG')
  const { imageCodes } = await desk()
  const token = await signIn({ vcode: code, vtext: imageCodes[0].text })

  const { data: user } = await api.getCurrentUserInfo()
  expect(user).toMatchObject({ loginName: 'chenjing', phone: '13800000001' })
  expect(JSON.stringify(user)).not.toContain('Velmora2024')

  const device = { userName: 'chenjing', platform: 'app', virtualId: 'phone 1' } as const
  // Nothing is recorded for this device yet. Once saveLoginLog has run, the same question brings
  // the record, while another virtualId still gets nothing.
  expect(await api.getLoginLog(device)).toBeFalsy()
  await api.sendSmsCheckCodeNew(user!.phone!)
  const { sms } = await desk()
  // A wrong code resolves instead of rejecting, so the answer itself has to be compared: only the
  // right code brings back the session's token.
  expect(await api.checkLoginSmsCode('wrong')).not.toBe(token)
  expect(await api.checkLoginSmsCode(sms[0].code)).toBe(token)
  await api.saveLoginLog(aesHelper.encrypt(JSON.stringify({ ...device, loginTime: '2024-05-06 07:08' })))
  const record = JSON.parse(aesHelper.decrypt((await api.getLoginLog(device))!))
  expect(record).toEqual({ loginDateStr: '2024-05-06 07:08', virtualId: 'phone 1' })
  expect(await api.getLoginLog({ ...device, virtualId: 'phone 2' })).toBeFalsy()

  const { data: menu } = await api.getUserMenu()
  expect(menu!.map(({ title }) => title)).toEqual(expect.arrayContaining(['管网标准库', '安全生产', '地陷风险']))
})

test.each([
  ['a wrong image code', { vtext: '12a4' }, '验证码错误或已过期，请重新输入'],
  ['a wrong password', { password: 'velmora2024' }, '用户名或密码错误'],
  ['an unknown name', { username: 'nobody' }, '用户名或密码错误'],
])('%s opens no session', async (_, form, msg) => {
  await expect(signIn(form)).rejects.toMatchObject({ msg })
})

test('an image code ends by time, not by use', async () => {
  const { code: vcode } = await api.getCode()
  const vtext = (await desk()).imageCodes[0].text
  await signIn({ vcode, vtext })
  await signIn({ vcode, vtext })
  // Two sign-ins with one code have just succeeded, so only its age can end it. The server runs in
  // this process and sees the same Date, now six minutes ahead; real timers keep running, which
  // the requests need.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 6 * 60_000 })
  await expect(signIn({ vcode, vtext })).rejects.toMatchObject({ msg: expect.stringContaining('已过期') })
})

test("a code for one account's new device goes to no other phone", async () => {
  await signIn()
  await expect(api.sendSmsCheckCodeNew('13899999999')).rejects.toMatchObject({ msg: '该手机号码不属于此账户' })
  // A refusal alone would not show that nothing went out, so the desk's list of messages has to be
  // empty as well.
  expect((await desk()).sms).toEqual([])
})

test('a changed password holds from then on', async () => {
  await signIn({ username: 'ruomima', password: '12345678' })
  const change = (password: string, newPassword: string) =>
    api.updatePassword({ password: aesHelper.encrypt(password), newPassword: aesHelper.encrypt(newPassword) })
  // Both refused changes must leave the old password in force, or the third change, which gives
  // 12345678 as the old one, would fail too.
  await expect(change('87654321', 'Better2024')).rejects.toMatchObject({ msg: '原密码错误' })
  await expect(change('12345678', '23456789')).rejects.toMatchObject({ msg: '新密码过于简单，请重新设置' })
  await change('12345678', 'Better2024')
  await expect(signIn({ username: 'ruomima', password: '12345678' })).rejects.toThrow()
  await signIn({ username: 'ruomima', password: 'Better2024' })
})

test('the desk ends sessions, and has the end told in both ways', async () => {
  // The desk sets which HTTP status tells of an ended session, and the app has to report expired
  // for 200 as well as for 401. Ending another person's session in between must not touch this
  // one.
  for (const status of [200, 401]) {
    await desk('expiredStatus', { status })
    await signIn()
    expect((await desk()).accounts[0]).toMatchObject({ loginName: 'chenjing', online: true })
    await desk('endSessions', { loginName: 'liwei' })
    await api.refreshToken()
    await desk('endSessions', { loginName: 'chenjing' })
    await expect(api.refreshToken()).rejects.toMatchObject({ expired: true })
  }
})

test('ordered troubles meet as many calls as they were ordered for', async () => {
  const path = '/gateway/vrek/versionInfo/getCurUserVersionInfo'
  await desk('version', { loginName: 'liwei', version: '2.16.0' })
  // One call is ordered, so the first request fails and the second gets through. Of the nine
  // ordered below only one is used up, and clear has to remove the rest.
  await desk('trouble', { path, calls: 1, msg: '今天不行' })
  await expect(api.getCurUserVersionInfo('liwei')).rejects.toMatchObject({ msg: '今天不行' })
  expect(await api.getCurUserVersionInfo('liwei')).toBe('2.16.0')
  await desk('trouble', { path, calls: 9, status: 503 })
  await expect(api.getCurUserVersionInfo('liwei')).rejects.toMatchObject({ status: 503 })
  await desk('trouble', { clear: true })
  expect(await api.getCurUserVersionInfo('liwei')).toBe('2.16.0')
})

// Each row gives a path, the expected status and request options, which are spread over the
// default POST.
test.each<[string, string, number, RequestInit?]>([
  ['an unknown service', '/srv/vrek/nothing', 404],
  ['a way out of the services', '/srv/..%2f..%2fpackage.json', 404],
  ['broken JSON', '/srv/vrek/vcode/getImage', 400, { body: '{"a', headers: { 'Content-Type': 'application/json' } }],
  ["another site's page", '/desk/api/reset', 403, { headers: { Origin: 'https://elsewhere.example' } }],
  ['an unknown order', '/desk/api/destroy', 404],
])('%s gets a refusal in JSON', async (_, path, status, options) => {
  const response = await fetch(sandbox.address + path, { method: 'POST', ...options })
  expect(response.status).toBe(status)
  expect(await response.json()).toMatchObject({ success: false, msg: expect.stringMatching(/./) })
})

test('no address leads out of the folder of the pages', async () => {
  // The slashes are written as %2f because fetch would resolve a plain ../ itself, and the server
  // would never see it.
  expect((await fetch(`${sandbox.address}/img/..%2f..%2fpackage.json`)).status).toBe(404)
})

test('everybody works in a department that exists', () => {
  // Departments are the direct children of a company, so an account's department must be one of
  // their ids and not a company's own.
  const departments = companies.flatMap(({ children }) => children!.map(({ id }) => id))
  for (const { department } of accounts.value) expect(departments).toContain(department)
})
