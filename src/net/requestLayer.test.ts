/*
 * Sends real requests through the request layer to a back end that runs for these tests, and
 * compares what arrives there and what the caller gets back. `backEnd.answers` sets the reply, one
 * of the functions in `requests` sends, and `backEnd.last` or `outcome` tells the result. The
 * tests share the token, the recorded events, the toasts and the console spies, all of which are
 * reset before each test. Tables run many request functions through the same checks, so that their
 * differences stand side by side.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { shown } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * Imported here and not at the top, because a static import would be evaluated before the back end
 * has started.
 */
const layer = await import('./requestLayer')
const { failureText, getPath, getToken, RequestFailure, setToken, showFailure } = layer

/**
 * Holds the events in the order in which they were emitted, so that tests can check both their
 * number and their sequence.
 */
const events: string[] = []
eventBus.on('loginTimeout', () => void events.push('loginTimeout'))
eventBus.on('loading-end', () => void events.push('loading-end'))
const consoleLines = vi.spyOn(console, 'error').mockImplementation(() => {})
const successLines = vi.spyOn(console, 'log').mockImplementation(() => {})

beforeEach(() => {
  setToken('T1')
  // Setting the length empties both arrays in place. The listeners above and `shown` go on using
  // the same arrays.
  events.length = shown.toasts.length = 0
  consoleLines.mockClear()
  successLines.mockClear()
})

/**
 * The content is the plain text "jpeg", so it can be read in the body that arrives. The uploads
 * below are expected to label it image/png, although this address says image/jpeg.
 */
const picture = `data:image/jpeg;base64,${btoa('jpeg')}`

/**
 * Functions, not promises: each request goes out only when a test calls it, with the token and the
 * answer set by then. The keys double as the test names in the tables.
 */
const requests = {
  getResult: () => layer.getResult({ id: 'getCarList', parameter: { a: '&' } }),
  get: () => layer.get(getPath('getCarList')),
  getSuccess: () => layer.getSuccess({ id: 'getCarList' }),
  getCode200: () => layer.getCode200({ id: 'getCarList' }),
  getJson: () => layer.getJson(getPath('getCarList'), { a: '&' }),
  // The outdated token among the parameters must give way to the current one: the body is expected
  // to hold token=T1.
  postJson: () => layer.postJson(getPath('getCarList'), { a: '&', token: 'old' }),
  postJsonCode200: () => layer.postJsonCode200(getPath('getCarList'), { a: '&' }),
  postJsonStringifyData: () => layer.postJsonStringifyData(getPath('getCarList'), { a: '&' }, { b: 1 }),
  uploadImg: () => layer.uploadImg(getPath('batchUploadFile'), '7', 'log', picture, 'x.jpg'),
  uploadFile: () =>
    layer.uploadFile({ id: 'batchUploadFile', parameter: { bizId: '7', bizType: 'log', dataurl: picture } }),
  deleteFileById: () => layer.deleteFileById('7'),
  sendGet: () => layer.sendGet('getCarList', { a: '&' }),
  // Shows how values become form text: the list turns into JSON, null into the word "null", and
  // the undefined one is left out.
  sendPost: () => layer.sendPost('getCarList', { text: '&', list: [1, 2], none: null, missing: undefined }),
  sendPostJSON: () => layer.sendPostJSON('getCarList', { b: 1 }),
  'sendPostJSON of a text': () => layer.sendPostJSON('getCarList', 'A 1', { headers: { Token: 'fixed' } }),
  upload: () => layer.upload('getCarList', new FormData()),
  clientGet: () => layer.clientGet('getCarList'),
  // The same list as in `sendPost`, but here it is expected as a repeated field, list=1&list=2.
  clientPost: () => layer.clientPost('getCarList', { list: [1, 2] }),
}

describe('what goes over the wire', () => {
  const query = '?token=T1&r=0.5'
  const car = `/srv/vrek/car/webList${query}`
  const form = 'application/x-www-form-urlencoded'
  const file = 'file_data(image/png)=jpeg token=T1 bizId=7 bizType=log'

  // The parameter r is random. Fixed at 0.5 it can be written into the expected addresses; the
  // real function returns after each test.
  beforeEach(() => void vi.spyOn(Math, 'random').mockReturnValue(0.5))
  afterEach(() => void vi.mocked(Math.random).mockRestore())

  /** The parts of a multipart form in their order. */
  const parts = (body: string) =>
    [...body.matchAll(/name="(\w+)".*\r\n(?:Content-Type: (.+)\r\n)?\r\n(.*)/g)]
      .map(([, name, type, value]) => `${name}${type ? `(${type})` : ''}=${value}`)
      .join(' ')

  // Each row has the request, then method and address, followed by "script" if the header
  // X-Requested-With marks it and by the token header if there is one. Content type and body
  // follow; left out, they count as empty.
  test.each<[keyof typeof requests, string, type?: string, body?: string]>([
    ['getResult', 'POST /srv/vrek/car/webList', form, 'token=T1&r=0.5&a=%26'],
    ['get', `GET ${car}`],
    ['getJson', `GET ${car}&a=%26`],
    ['postJson', `POST ${car}`, form, 'a=%26&token=T1&r=0.5'],
    ['postJsonCode200', `POST ${car}`, form, 'a=%26&token=T1&r=0.5'],
    ['postJsonStringifyData', `POST ${car}&a=%26&r=0.5`, 'application/json', '{"b":1}'],
    [
      'uploadImg',
      `POST /srv/iot/sysUploadFile/uploadFile${query}`,
      'multipart/form-data',
      `${file} fileExt=jpg filename=x.jpg`,
    ],
    ['uploadFile', 'POST /srv/iot/sysUploadFile/uploadFile', 'multipart/form-data', `${file} fileExt=png`],
    ['deleteFileById', `GET /srv/vrek/uploadFile/deleteById${query}&id=7`],
    ['sendGet', `GET ${car}&a=%26 script`],
    ['sendPost', `POST ${car} script`, form, 'text=%26&list=%5B1%2C2%5D&none=null'],
    ['sendPostJSON', `POST ${car} script`, 'application/json;charset=UTF-8', '{"b":1}'],
    ['sendPostJSON of a text', `POST ${car} script fixed`, 'application/json;charset=UTF-8', 'A 1'],
    ['clientGet', `GET ${car} script`],
    ['clientPost', `POST ${car} script`, form, 'list=1&list=2'],
  ])('%s', async (name, line, type = '', body = '') => {
    // Only what was sent matters here, so a rejection because of the answer is ignored.
    await requests[name]().catch(() => {})
    const { method, url, headers, body: sent } = backEnd.last()
    const script = headers['x-requested-with'] === 'XMLHttpRequest' && 'script'
    // `filter` drops what is absent, `false` for the script mark or an undefined token header, so
    // that no stray spaces get into the line.
    expect([method, url, script, headers.token].filter(Boolean).join(' ')).toBe(line)
    // `toContain` leaves room for what may follow the type, such as the boundary of a multipart
    // form.
    expect(headers['content-type'] ?? '').toContain(type)
    expect(type.startsWith('multipart') ? parts(sent) : sent).toBe(body)
  })
})

/**
 * Reduces a request to one word: "data" if the reply was unwrapped, "whole" if anything else was
 * handed over, and otherwise the kind of failure.
 */
async function outcome(request: Promise<unknown>): Promise<string> {
  try {
    return (await request) === 'data' ? 'data' : 'whole'
  } catch (error) {
    // A rejection with anything but a `RequestFailure` breaks the rule of the layer, so it is
    // passed on and fails the test.
    if (!(error instanceof RequestFailure)) throw error
    // Has to come before the status, because the session's end can arrive under 200 as well and
    // would then be taken for a refusal.
    if (error.expired) return 'expired'
    return error.status === 200 ? 'refused' : 'failed'
  }
}

describe('how answers are judged', () => {
  const ended = '权限验证失败'
  // The first two answers contradict themselves, which shows whether a function goes by `success`
  // or by `code`. The fifth reports success with the words of a session's end. The last three have
  // an empty body, a 500 whose body says 401, and a bare 401.
  const answers = [
    { body: { success: true, code: 500, data: 'data' } },
    { body: { success: false, code: '200', data: 'data' } },
    { body: { success: false, msg: '没有权限', code: 401 } },
    { body: { success: false, msg: ended } },
    { body: { success: true, msg: ended, data: 'data' } },
    { body: '' },
    { body: { code: '401' }, status: 500 },
    { body: '', status: 401 },
  ]
  // The words stand in the order of `answers`. For the first two, `getSuccess` gives "whole
  // refused" and `getCode200` "refused whole", the latter accepting '200' as text too. A "whole"
  // for the third answer means that the refusal reaches the caller, who has to judge it.
  test.each<[keyof typeof requests, string]>([
    ['getResult', 'whole whole whole expired expired refused failed failed'],
    ['get', 'whole whole refused expired whole refused expired expired'],
    ['getSuccess', 'whole refused refused expired whole refused expired expired'],
    ['getCode200', 'refused whole refused expired expired refused expired expired'],
    ['getJson', 'data data refused expired data refused failed failed'],
    ['postJson', 'data data refused expired data refused expired expired'],
    ['postJsonCode200', 'refused data refused refused refused refused failed failed'],
    ['postJsonStringifyData', 'data refused refused refused data refused failed failed'],
    ['uploadImg', 'whole whole whole whole whole refused failed failed'],
    ['deleteFileById', 'whole refused refused expired whole refused expired expired'],
    ['sendGet', 'data data refused expired data refused expired expired'],
    ['sendPost', 'data data refused expired data refused expired expired'],
    ['sendPostJSON', 'data data refused expired data refused expired expired'],
    ['upload', 'data data refused expired data refused expired expired'],
    ['clientGet', 'whole whole whole expired expired whole expired expired'],
    ['clientPost', 'whole whole whole expired expired whole expired expired'],
  ])('%s', async (name, expected) => {
    const outcomes: string[] = []
    for (const answer of answers) {
      // An answer that ends the session clears the token. Without a new one, the next answer would
      // be judged under other conditions.
      setToken('T1')
      backEnd.answers(answer)
      outcomes.push(await outcome(requests[name]()))
    }
    expect(outcomes.join(' ')).toBe(expected)
  })

  test('answers without the common envelope arrive as they came', async () => {
    backEnd.answers({ body: [1, 2] })
    expect(await layer.clientGet('getCarList')).toEqual([1, 2])

    // The file arrives as a blob with a function for the headers, which finds Content-Disposition
    // under its lower-case name.
    backEnd.answers({ body: 'bytes', headers: { 'Content-Type': 'application/pdf', 'Content-Disposition': 'x.pdf' } })
    const { data, header } = await layer.getFile(getPath('downloadFileById'))
    expect([await data.text(), header('content-disposition')]).toEqual(['bytes', 'x.pdf'])
  })

  test('the refusal of a file is not taken for the file', async () => {
    // The request is for a file, yet the JSON reply has to be read as a refusal, with the server's
    // words in `msg`.
    backEnd.answers({ body: { success: false, msg: '文件不存在' }, headers: { 'Content-Type': 'application/json' } })
    await expect(layer.getFile(getPath('downloadFileById'))).rejects.toMatchObject({ msg: '文件不存在' })
  })
})

describe('the end of a session', () => {
  const refused = { body: { success: false, msg: '权限验证失败' } }

  test('is told once, forgets the token and takes the mask away', async () => {
    backEnd.answers(refused)
    // All three leave before an answer is handled, so each carries T1. Every caller has to learn
    // of the end, but the events may come only once.
    const together = [requests.sendGet(), requests.getResult(), requests.postJson()]
    expect(await Promise.all(together.map(outcome))).toEqual(['expired', 'expired', 'expired'])
    expect(events).toEqual(['loading-end', 'loginTimeout'])
    expect(getToken()).toBe('')
  })

  test('leaves the next session alone', async () => {
    backEnd.answers(refused)
    const late = outcome(requests.sendGet())
    // The new token is set while the old request is under way. Its caller still gets "expired",
    // but T2 stays and no event is emitted, since the answer concerns T1.
    setToken('T2')
    expect(await late).toBe('expired')
    expect([getToken(), ...events]).toEqual(['T2'])
  })

  test('is not for a service to tell that never got the token', async () => {
    backEnd.answers({ status: 401, body: '' })
    // With a token, `sendPostJSON` takes a bare 401 for the session's end, as the table above
    // shows. With `needToken: false` it is an ordinary failure, and T1 stays.
    expect(await outcome(layer.sendPostJSON({ id: 'wellCodeCheck', needToken: false }, {}))).toBe('failed')
    expect([getToken(), ...events]).toEqual(['T1'])
  })
})

describe('the console', () => {
  const refusal = { success: false, msg: '没有权限' }
  const poll = () => layer.getResult({ id: 'queryReserveStart' })

  // The patterns are anchored at both ends: a query after the path, the word "private" or a second
  // line would break the match. `^$` demands that a successful poll writes nothing.
  test.each([
    ['a success', requests.getJson, { success: true, data: 'private' }, /^\[成功\]\S*\/car\/webList$/],
    ['a refusal', requests.getJson, refusal, /^\[失败\]\S*\/car\/webList 没有权限$/],
    ['a refusal that the caller judges', requests.getResult, refusal, /^\[失败\]\S*\/car\/webList 没有权限$/],
    ['a poll', poll, { success: true }, /^$/],
    ['a refused poll', poll, refusal, /^\[失败\]\S*\/queryReserveStart 没有权限$/],
  ])('has the outcome, without query or data: %s', async (_, request, body, line) => {
    backEnd.answers({ body })
    // `getJson` rejects a refusal while `getResult` hands it over, and the console line is due in
    // both cases.
    await request().catch(() => {})
    expect([...successLines.mock.calls, ...consoleLines.mock.calls].flat().join(' ')).toMatch(line)
  })
})

describe('a failure', () => {
  // The answers are functions because they repeat the address or body of the very request they
  // reply to, which exists only once it has arrived. The empty object makes the connection break.
  test.each([
    ['a server that repeats the address', (url: string) => ({ status: 500, body: { path: url, error: `GET ${url}` } })],
    ['a refusal', () => ({ body: { success: false, msg: '没有权限' } })],
    ['a refusal that repeats the address', (url: string) => ({ body: { success: false, msg: `无权访问${url}` } })],
    ['a gateway that repeats the body', () => ({ status: 502, body: `<p>${backEnd.last().body}</p>` })],
    ['a refusal that repeats the body', () => ({ body: { code: 500, msg: `有误：${backEnd.last().body}` } })],
    ['a broken connection', () => ({})],
  ])('holds nothing of the request: %s', async (_, answer) => {
    // Token, password and header all contain "secret", so one pattern finds a leak from any of the
    // three.
    setToken('secret-token')
    backEnd.answers(answer)
    // Both handlers go to one `then`, so that the error thrown by `expect.fail` isn't caught by
    // the second and taken for the failure under test.
    const failure: Error = await layer
      .sendPostJSON('getCarList', { password: 'secret/cipher==' }, { headers: { Token: 'secret-header' } })
      .then(
        () => expect.fail('was accepted'),
        (error) => error,
      )
    // JSON leaves out the `message` of an error, since it isn't enumerable; `String` covers it.
    // The other two are what the user and the console get to see.
    const traces = [
      JSON.stringify(failure),
      String(failure),
      failureText(failure),
      JSON.stringify(consoleLines.mock.calls),
    ]
    expect(traces.join()).not.toMatch(/secret/)
  })

  // "保存失败" is the fallback. The 502 page isn't readable, so the fallback appears with the status;
  // under 200 the unreadable heading gives the fallback alone. A broken connection has words of
  // its own, which win over it.
  test.each([
    [{ body: { success: false, msg: '没有权限' } }, '没有权限'],
    [{ body: { success: false } }, '保存失败'],
    [{ status: 500, body: { msg: '数据库繁忙' } }, '数据库繁忙'],
    [{ status: 502, body: '<html>Bad gateway</html>' }, '保存失败（状态码：502）'],
    [{ body: { success: false, msg: '<h1>Error</h1>' } }, '保存失败'],
    [{}, '网络连接失败，请检查网络后重试'],
  ])('has words for the user: %j', async (answer, text) => {
    backEnd.answers(answer)
    const failure = await requests.sendGet().catch((error) => error)
    expect(failureText(failure, '保存失败')).toBe(text)
  })

  test('that the layer has shown is not shown again, and no mask covers it', async () => {
    backEnd.answers({ body: { success: false, msg: '没有权限' } })
    // The layer shows the toast and marks the failure as shown, so `showFailure` returns at once.
    // Otherwise there would be two toasts.
    await layer.get(getPath('getCarList'), { failure: 'toast' }).catch((error) => showFailure(error))
    expect(shown.toasts.map(({ text }) => text)).toEqual(['没有权限'])
    expect(events).toEqual(['loading-end'])
  })
})

test('the spinner stands for the requests of some servers, but not for those behind the user’s back', async () => {
  backEnd.answers({ body: { success: true } })
  // Compares the number of spinners right before and after the call, without waiting: a spinner
  // has to be there as soon as the request is made.
  const spinning = (request: () => Promise<unknown>) => {
    const before = shown.busy.length
    running.push(request())
    return shown.busy.length > before
  }
  const running: Promise<unknown>[] = []
  // Server and function decide together: `getCloudInfos` spins through `getResult` but not through
  // `getJson`, and `getProjectDict` not through `sendGet`.
  expect({
    safeProd: spinning(() => layer.getResult({ id: 'getProjectDict' })),
    emergency: spinning(() => layer.getResult({ id: 'getCloudInfos' })),
    polled: spinning(() => layer.getResult({ id: 'queryReserveStart' })),
    business: spinning(() => layer.getResult({ id: 'getCarList' })),
    iotQuery: spinning(() => layer.getJson(getPath('getFacilityMap'))),
    emergencyQuery: spinning(() => layer.getJson(getPath('getCloudInfos'))),
    promised: spinning(() => layer.sendGet('getProjectDict')),
  }).toEqual({
    safeProd: true,
    emergency: true,
    polled: false,
    business: false,
    iotQuery: true,
    emergencyQuery: false,
    promised: false,
  })
  // The spinners may go only when the requests are done; after that none may be left over.
  await Promise.all(running)
  expect(shown.busy).toEqual([])
})

test('requests wait as long as their kind may take', async () => {
  const waits: number[] = []
  // Replaces the sending itself: the limit is noted and the timeout reported at once, so nobody
  // waits 120 seconds. It is a `function` because `this` has to be the request.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    waits.push(this.timeout)
    this.dispatchEvent(new ProgressEvent('timeout'))
  })
  const asked = [requests.getResult(), requests.get(), requests.getJson(), requests.postJson(), requests.sendGet()]
  asked.push(requests.postJsonStringifyData(), layer.get(getPath('getCarList'), { timeout: 8000 }))
  const failures = await Promise.all(asked.map((request) => request.catch(failureText)))
  // Put back before the checks, so that a failed one doesn't leave the replacement in place.
  send.mockRestore()
  // In milliseconds, in the order of `asked`. For an XMLHttpRequest 0 means no limit, and the 8000
  // given by the caller replaces the 30 seconds of `get`.
  expect(waits).toEqual([30_000, 30_000, 120_000, 0, 0, 120_000, 8000])
  // The set shrinks equal texts to one, so a request that succeeded or failed in other words would
  // add a second entry.
  expect(new Set(failures)).toEqual(new Set(['请求超时，请稍后再试']))
})
