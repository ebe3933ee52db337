/*
 * Checks what the service sends and which replies it takes for a refusal. The first table reads
 * the last request back from the test back end; the other tests answer with a `success` and a
 * `code` that contradict each other, so that the outcome shows which of the two an operation goes
 * by.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { startBackEnd } from './backEndForTests'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * A static import would run before the back end has started, as imports are evaluated ahead of the
 * module's own code.
 */
const { deviceIotService } = await import('./deviceIotService')

/** Path and query of the last request. */
const asked = () => {
  // The base lets a URL without a host be parsed and is then dropped. Query values come back as
  // text, hence '7' for 7 in the table.
  const { pathname, searchParams } = new URL(backEnd.last().url, 'http://server')
  return [pathname, Object.fromEntries(searchParams)]
}

/**
 * The "&" in `content` would end the field early if it were sent unescaped.
 */
const log = {
  facilityId: 7,
  type: '日常检查',
  content: 'A&B',
  operDate: '2024-05-01 08:30:00',
  operPerson: 'liwei',
} as const

// In the last case the third argument wins where it is filled in: `y` becomes 3, while its empty
// `x` falls back to 1. A `wellDepth` of 0 counts as not filled in and stays out.
test.each<[string, () => Promise<unknown>, string, object]>([
  [
    'several stations stand in one field',
    () => deviceIotService.saveInformation({ imeis: ['1', '2'], infoName: 'aliasName', infoValue: '桥头' }),
    '/srv/iot/facility/saveInformation',
    { imeis: '1,2', infoName: 'aliasName', infoValue: '桥头' },
  ],
  [
    'fixed fields go along',
    () => deviceIotService.submitWorkLog(log),
    '/srv/iot/facilityLog/save',
    { ...log, facilityId: '7', level: '1' },
  ],
  [
    'of an installation only what is filled in, the extra fields first',
    () => deviceIotService.submitInstallInfo(7, { name: '', x: 1, y: 2, wellDepth: 0 }, { name: 'W1', y: 3, x: '' }),
    '/srv/iot/facilityApp/install',
    { id: '7', name: 'W1', x: '1', y: '3' },
  ],
])('%s', async (_, ask, path, query) => {
  backEnd.answers({ body: { success: true, code: 200 } })
  await ask()
  expect(asked()).toEqual([path, query])
})

test('a favourite that the service accepts without keeping it has failed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  backEnd.answers({ body: { success: false, code: 200 } })
  await expect(deviceIotService.addCollectFacilities({ facilityIds: 7 })).rejects.toMatchObject({
    reply: { code: 200 },
  })
})

test('each operation tells a refusal by the one field that counts there, whatever the other says', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const station = { id: 7 }
  const days = { dateStart: '2026-05-01', dateEnd: '2026-05-01' }
  const item = { itemId: '1_rainfall', ...days }
  // Kept as functions, since each list is run once per reply.
  const bySuccess = [
    () =>
      deviceIotService.getFacilityLogListByFacilityId({
        facilityId: 7,
        pageNumber: 1,
        pageSize: 10,
        startDate: '',
        endDate: '',
        type: '',
      }),
    () => deviceIotService.getRealTimeData(station),
    () => deviceIotService.getInstallInfo(station),
    () => deviceIotService.getRegisterInfo({ imei: '1', facilityTypeName: 'WD' }),
    () => deviceIotService.getCollectionFacilityList(),
    () => deviceIotService.getFacilityByDataRoleId({ dataRoleId: 1, facilityTypeName: 'WD' }),
    () => deviceIotService.getCommonHistory(item),
    () => deviceIotService.getFacilityRealTimeDataByImei({ imeis: '1' }),
  ]
  // `getHistoricalDataByMonitor` takes the same `item` as `getCommonHistory` above, yet goes by
  // the other field.
  const byCode = [
    () => deviceIotService.saveInformation({ imeis: ['1'], infoName: 'aliasName', infoValue: '桥头' }),
    () => deviceIotService.getCurrentUserFacilitysMonitor(),
    () => deviceIotService.getCurrentUserFacilitysMonitorMin(),
    () => deviceIotService.getHistoricalDataByMonitor(item),
    () => deviceIotService.getRFDataHistoryByImei({ imei: '1', ...days }),
    () =>
      deviceIotService.getHourlyDataStatsByItemId({
        imeis: '1',
        itemCustom: 'rainfall',
        facilityTypeName: 'RF',
        stepMinute: 5,
        ...days,
      }),
  ]
  // Turns each outcome into a boolean, so that one rejection doesn't end `Promise.all` before the
  // others are known.
  const accepted = (members: (() => Promise<unknown>)[]) =>
    Promise.all(
      members.map((ask) =>
        ask().then(
          () => true,
          () => false,
        ),
      ),
    )

  backEnd.answers({ body: { success: false, code: 200, data: [] } })
  // The set has one value only if all operations agree; a single deviation adds a second.
  expect(new Set(await accepted(bySuccess))).toEqual(new Set([false]))
  expect(new Set(await accepted(byCode))).toEqual(new Set([true]))
  // The reverse is needed as well: an operation that wanted both fields right would have been
  // refused above just like those that go by `success`.
  backEnd.answers({ body: { success: true, code: 500, data: [] } })
  expect(new Set(await accepted(bySuccess))).toEqual(new Set([true]))
  expect(new Set(await accepted(byCode))).toEqual(new Set([false]))
})
