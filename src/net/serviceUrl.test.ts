/*
 * Checks how service keys become addresses, and that the table of paths behind them keeps its
 * entries. The address tests build on the real `serverConfig`, while the table test feeds
 * `servicePaths` made-up server names. The token is state shared through `setToken`, so it is set
 * anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { serverConfig } from './serverConfig'
import { servicePaths, type ServiceKey } from './servicePaths'
import { getNoTokenPath, getPath, getUrl, getVrekPicUrl, setToken } from './serviceUrl'

const car = `${serverConfig.vrekUrl}/car/webList`

beforeEach(() => {
  setToken('T')
  // The cache breaker `r` comes from `Math.random`; pinned at 0.5, it lets whole addresses be
  // compared as text.
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
})

test('an address carries token, cache breaker and parameters, each value escaped by itself', () => {
  const request = { id: 'getCarList', parameter: { name: '中 a&b#+', r: 1, none: null, missing: undefined } } as const
  // Null leaves an empty value (`none=`), undefined drops the name. The caller's own `r` stays
  // beside the cache breaker.
  const parameters = 'name=%E4%B8%AD%20a%26b%23%2B&r=1&none='
  expect(getPath(request)).toBe(`${car}?token=T&r=0.5&${parameters}`)
  // Without the token the cache breaker goes too.
  expect(getPath({ ...request, needToken: false })).toBe(`${car}?${parameters}`)
  expect(getNoTokenPath('getCarList')).toBe(car)
  expect(getVrekPicUrl(7)).toBe(`${serverConfig.vrekUrl}/uploadFile/downloadFileById?id=7&token=T`)
  setToken('')
  expect(getPath(request)).toBe(`${car}?${parameters}`)
  expect(getPath('getCarList')).toBe(car)
})

test('a key without a path leads to the basic server, with a line in the console', () => {
  const line = vi.spyOn(console, 'error').mockImplementation(() => {})
  // The cast lets a key through that the type would reject.
  expect(getUrl('userRole' as ServiceKey)).toBe(serverConfig.basicURL)
  expect(line).toHaveBeenCalledExactlyOnceWith('ERROR:Cant get the url with id:userRole')
})

test('the table of paths is whole', () => {
  // Any property read gives its own name in braces, so a path shows which server it was built on.
  const names = new Proxy({}, { get: (_, server) => `{${String(server)}}` }) as typeof serverConfig
  const paths = servicePaths(names)
  const added: ServiceKey[] = [
    'pipeDataProblemReport',
    'addImportantProblem',
    'getModifyProjectCount',
    'getModifyProjectList',
    'getModifyProjectPipes',
    'saveModifyProjectPipes',
    'getModifyPatrolList',
    'saveModifyPatrol',
    'checkUserIsAttend',
    'addAttendance',
    'signOutAttendance',
    'uploadInspectTrack',
    'getAttendanceListPage',
    'getRiverProblemTypeDteail',
  ]
  expect(Object.keys(paths)).toEqual(expect.arrayContaining(added))
  // `arrayContaining` ignores surplus keys, so the count catches them: 711 + 14 = 725. A new path
  // must raise one of the two.
  expect(Object.keys(paths)).toHaveLength(711 + added.length)
  // Those that follow no rule.
  expect(paths).toMatchObject({
    basicPath: '{basicURL}',
    iotPath: '{iotUrl}',
    socketPath: '{basicURL}/endpointMain',
    getIosVersionInfo: '{iosVersion}',
    registerVideoUrl: '{workerVideoUrl}video/find',
    wellCodeCheck: '{smmUrl}/api/OneCheck/CodeCheck',
    getInitFormValue: '{tolmarUrl}/sysUser/getInitFormValue',
    getRainFallSummaryData: '{iotUrl}/monitorData/getRainfall?startDate',
    getStatUnitRegulatory: '{versionURL}/uploadUnitFileLog/statUnitRegulatory',
  })
})
