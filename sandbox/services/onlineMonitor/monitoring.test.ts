/*
 * Checks the monitoring services from outside, by requests in the name of several users, against a
 * clock that the tests set themselves. Most checks compare two answers with each other: list with
 * history, morning with evening, averages with the days they are made of. Each test starts from a
 * reset sandbox at 10:03 on the same day, so what one test saves isn't there in the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { dayText, setClock } from '../../clock'
import { resetSandbox } from '../../state'
import { as } from '../callerForTests'

const types = 'WD,RF,WG'
const day = '2024-05-02'
/**
 * Asks as the user 'putong', who has no right to punch. It is made anew before each test, after
 * the reset.
 */
let ask: ReturnType<typeof as>

beforeEach(() => {
  resetSandbox()
  setClock(`${day} 10:03`)
  ask = as('putong')
})

/** The rows of all types, short or full. */
const rows = async (short: boolean, from = ask) =>
  (await from(`/iot/facility/getFacilityRealTime${short ? 'StateByType' : 'DataByToken'}`, { facilityTypeName: types }))
    .data

test('list, map, detail, real-time values and history tell the same of every station', async () => {
  const list = await rows(true)
  // Also guards the loop below, which would pass without checking anything if the list were empty.
  expect(list).toHaveLength(24)
  const full = await rows(false)
  // The position is used to look into the full list, so both lists must also have the same order.
  for (const [at, { imei, facilityId, itemTypeName, dValue, deviceUpdateTime, facilityTypeName }] of list.entries()) {
    const now = { dValue, deviceUpdateTime }
    expect(full[at]).toMatchObject({ imei, items: expect.arrayContaining([expect.objectContaining(now)]) })

    const onMap = await ask('/basic/facility/getFacilityByType', { facilityTypeName })
    expect(onMap.data).toContainEqual(expect.objectContaining({ imei, ...now }))

    const detail = await ask('/iot/facilityApp/getRealTimeData', { id: facilityId })
    expect(detail.data.monitor[0]).toMatchObject(now)

    const latest = { deviceUpdateTime, value: dValue }
    // Starts two days back, because a station that is offline has its latest value on an earlier
    // day. The end lies after the set clock, so the last reading returned has to be the current
    // one.
    const window = { dateStart: '2024-04-30 00:00:00', dateEnd: `${day} 23:59:59` }
    const { data } = await ask('/iot/monitorData/getByItemID', { itemId: `${imei}_${itemTypeName}`, ...window })
    expect(data.at(-1)).toEqual(latest)
    // The same window given as days: the end without a time must be taken as the whole day for
    // both answers to be equal.
    const days = { imeis: imei, itemCustom: itemTypeName, dateStart: '2024-04-30', dateEnd: day, stepMinute: 5 }
    expect((await ask('/iot/dataHistory/getDataByEvenTime', days)).data[0].data).toEqual(data)
  }
  const named = (name: string) => list.find((row: { name: string }) => row.name === name)
  // At 10:03 the latest reading of this station is that of 10:00. The one below is offline and
  // stays at its value from the day before.
  expect(named('滨江1号井')).toMatchObject({ dValue: 1.8, state: 1, deviceUpdateTime: `${day} 10:00:00` })
  expect(named('北岸4号井')).toMatchObject({ onlineState: 0, deviceUpdateTime: '2024-05-01 08:00:00' })
})

test('past readings stay what they were while the clock moves on, and the day’s rain adds up', async () => {
  const [{ imei }] = (await rows(true)).filter((row: { facilityTypeName: string }) => row.facilityTypeName === 'RF')
  const rain = async () =>
    (await ask('/iot/monitorData/getRfByImei', { imei, dateStart: `${day} 00:00:00`, dateEnd: `${day} 23:59:59` })).data
  // Asked with the same window as in the evening, so only the clock can make the difference.
  const morning = await rain()
  setClock(`${day} 18:00`)
  const evening = await rain()
  expect(evening.length).toBeGreaterThan(morning.length)
  // The morning must be the exact beginning of the evening: readings are added at the end, and
  // none is changed or moved.
  expect(evening.slice(0, morning.length)).toEqual(morning)
  const sum = evening.reduce((total: number, { value }: { value: number }) => total + value, 0)
  // Without rain the next check would compare zero with zero and prove nothing.
  expect(sum).toBeGreaterThan(0)
  // changeValue is the running sum of the day, so the last one must equal the total of all steps,
  // apart from the rounding of fractions.
  expect(evening.at(-1).changeValue).toBeCloseTo(sum, 5)
})

test('favourites are one’s own, a name that somebody gives is everybody’s', async () => {
  const [{ imei, facilityId }] = await rows(true)
  await ask('/iot/userFacilityCollection/collect', { facilityIds: String(facilityId) })
  // The characters &, #, + and the space have a meaning of their own in URLs and must come back
  // unchanged.
  await ask('/iot/facility/saveInformation', { imeis: imei, infoName: 'aliasName', infoValue: 'A&B #1+2' })
  // A new caller for the same login name still finds the favourite, so it belongs to the account
  // and not to the caller.
  const [again, other] = [as('putong'), as('yunwei')]
  const favourites = '/iot/facility/getCollectionFacilityList'
  expect([(await again(favourites)).data, (await other(favourites)).data]).toEqual([[facilityId], []])
  expect((await rows(true, other))[0].aliasName).toBe('A&B #1+2')
  await again('/iot/userFacilityCollection/cancel', { facilityIds: facilityId })
  expect((await ask(favourites)).data).toEqual([])
})

test('a plant’s averages are those of its days', async () => {
  // The end is past the last day of the month on purpose: February 2024 has 29 days, and 29 rows
  // are expected. The large page size brings them all at once.
  const window = { dateStart: '2024-02-01', dateEnd: '2024-02-31' }
  const { records } = (await ask('/iot/wasteWaterData/list', { ...window, pageSize: 999 })).data
  const own = records.filter((row: { wasteWaterId: number }) => row.wasteWaterId === 6)
  expect(own).toHaveLength(29)
  const mean = (field: string) => {
    // Days without a value are left out here as in the service. Counting them as zero would lower
    // the mean.
    const values = own.map((row: Record<string, unknown>) => row[field]).filter((value: unknown) => value !== null)
    return values.reduce((sum: number, value: number) => sum + value, 0) / values.length
  }
  const [average] = (await ask('/iot/wasteWaterData/statisticAvg', { ...window, wasteWaterIds: '6' })).data
  expect(average.treatmentAvg).toBeCloseTo(mean('treatmentCapacity'), 2)
  expect(average.bod).toBeCloseTo(mean('bod'), 2)
  // The comparison by month covers the same days as the window above, so it must give the very
  // same averages.
  const february = { wasteWaterIds: '6', years: '2024', months: '2' }
  const [compared] = (await ask('/iot/wasteWaterData/compareByMonth', february)).data
  expect(compared).toMatchObject({ year: 2024, period: 2, cod: average.cod, bod: average.bod })
})

test('a point is punched once a day; the leader reads who did it, and what nobody did', async () => {
  const [worker, leader] = [as('dakayuan'), as('dakazuzhang')]
  const save = '/vrek/dailyPerformCheck/userDailyPerformCheck'
  const punch = { checkStatus: '异常', checkType: '液位计', sewageSystem: '猎德', checkPoint: '滨江1号井' }
  const details = { exceptionType: '设备监测问题', exceptionDetail: '读数不变' }
  const log = (from: typeof ask, query: object) =>
    from('/vrek/dailyPerformCheck/list', {
      reportTimeStart: dayText(),
      reportTimeEnd: dayText(),
      pageSize: 9999,
      ...query,
    })
  const missing = async () =>
    (await log(leader, { checkStatus: '缺卡' })).data.records.map(({ checkPoint }: typeof punch) => checkPoint)

  // The point must be open first, or its absence from the list further down would say nothing
  // about the punch.
  expect(await missing()).toContain('滨江1号井')
  // The answer holds a reason and no id, which is how a punch that isn't kept is told from one
  // that is.
  expect((await ask(save, { ...punch, ...details })).data).toEqual({ msg: expect.any(String) })
  const { data } = await worker(save, { ...punch, ...details })
  expect(data).toMatchObject({ id: expect.any(String), repoertUserName: '罗敏', reportTime: `${day} 10:03:00` })
  // Another status doesn't help: user, point and day decide whether it is a second punch.
  expect((await worker(save, { ...punch, checkStatus: '正常' })).data).toEqual({ msg: expect.any(String) })

  // A worker may read the log when he names himself. Without a loginName, as a few lines below, he
  // is refused.
  expect((await log(as('dakayuan'), { loginName: 'dakayuan' })).data.records).toEqual([data])
  expect((await log(leader, { checkStatus: '异常' })).data.records).toEqual([data])
  expect(await missing()).not.toContain('滨江1号井')
  expect(await log(worker, { checkStatus: '异常' })).toMatchObject({ success: false })

  // On the next day the same worker may punch the same point again.
  setClock('2024-05-03 08:00')
  expect((await worker(save, { ...punch, ...details })).data).toHaveProperty('id')
})
