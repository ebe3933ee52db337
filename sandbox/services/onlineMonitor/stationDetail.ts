/*
 * Answers everything about a single station: current values, history, rain, installation and the
 * work logs. Histories go through between, which reads the window, and history, which fetches the
 * readings; rain then gets its daily sums from withSums. Stations are looked up by id with
 * registered or by imei with deviceOf. Only the work logs are kept as state, and saving one puts
 * it at the front of the list that is read.
 */
import dayjs from 'dayjs'
import type {
  InstallInfo,
  RainReading,
  Reading,
  RealTimeItem,
  StoredWorkLog,
} from '../../../src/net/deviceIot/facilityRecords'
import { addressText } from '../../city/addresses'
import { readings } from '../../city/readings'
import type { Station } from '../../city/stations'
import { dayText, now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { deviceOf, fullRow, itemOf, registered } from './stations'

type Params = Call['params']

/** A time, or a day: the last one is meant as a whole. */
function between({ dateStart, dateEnd }: Params): [from: number, to: number] {
  const [from, to] = [dayjs(dateStart), dayjs(dateEnd)]
  if (!from.isValid() || !to.isValid()) throw new Refusal('请选择查询时间')
  // More than ten characters means that a time is given. '2024-05-02' is moved to the last
  // millisecond of that day.
  return [from.valueOf(), (dateEnd.length > 10 ? to : to.endOf('day')).valueOf()]
}

/** What a device measured; nothing where it doesn't measure that. */
function history(station: Station, itemTypeName: unknown, params: Params): Reading[] {
  const quantity = station.quantities.find((other) => other.itemTypeName === itemTypeName)
  // Read even if the device doesn't measure the quantity, so an invalid window is refused in
  // either case and not answered with an empty list.
  const [from, to] = between(params)
  // Minutes become milliseconds: a step of 5 is 300000. Without a step 0 is passed.
  const found = quantity ? readings(station, quantity, from, to, Number(params.stepMinute ?? 0) * 60_000) : []
  return found.map(({ time, value }) => ({ deviceUpdateTime: timeText(time), value }))
}

/** The rain that had fallen that day stands beside what fell in each step. */
function withSums(rain: Reading[]): RainReading[] {
  let [day, fallen] = ['', 0]
  return rain.map((record) => {
    const today = record.deviceUpdateTime.slice(0, 10)
    // The sum starts again whenever the day changes, so the readings must come in order of time.
    // Steps of 0.2 and 0.3 give 0.2 and 0.5, and 0.1 on the next day gives 0.1. Rounding each time
    // keeps the errors of binary fractions from adding up.
    fallen = Number(((day === today ? fallen : 0) + Number(record.value)).toFixed(1))
    day = today
    return { ...record, changeValue: fallen }
  })
}

/** What people noted about stations, the newest first. */
export const workLogs = remember<StoredWorkLog[]>(() => {
  const yesterday = dayText(now() - 86_400_000)
  const about = ({ facilityId }: Station, hour: string, type: StoredWorkLog['type'], content: string) => ({
    id: newId(),
    facilityId,
    type,
    content,
    operDate: `${yesterday} ${hour}:00`,
    operPerson: 'yunwei',
  })
  // Written in the order in which they are read, 15:20 before 09:40, as nothing sorts them later.
  return [
    about(deviceOf('869029035142040'), '15:20', '日常检查', '探头清洁，读数与人工测量一致'),
    about(deviceOf('LDZG007'), '09:40', '设备运维', '更换电池，信号偏弱'),
  ]
})

export const stationDetailServices: Handlers = {
  '/iot/facilityApp/getRealTimeData': takes.get(({ params }) => {
    const station = registered(params.id)
    // The signal strength is a quantity like the others but is answered in a field of its own, so
    // it is taken out of the list here.
    const monitor = station.quantities
      .filter(({ itemTypeName }) => itemTypeName !== 'signalStrength')
      .map((quantity): RealTimeItem => {
        const { dValue = '', deviceUpdateTime, sysUpdateTime } = itemOf(station, quantity)
        return { nameCN: quantity.name, dValue, time: sysUpdateTime, deviceUpdateTime }
      })
    const signal = station.quantities.find(({ itemTypeName }) => itemTypeName === 'signalStrength')
    // For a station without that quantity signalStrength is undefined.
    return { monitor, signalStrength: signal && itemOf(station, signal).dValue, onlineState: station.offline ? 0 : 1 }
  }),

  '/iot/dataHistory/getDataByEvenTime': takes.get(({ params }) =>
    String(params.imeis)
      .split(',')
      .map((imei) => ({ imei, data: history(deviceOf(imei), params.itemCustom, params) })),
  ),
  '/iot/monitorData/getRfByImei': takes.get(({ params }) =>
    withSums(history(deviceOf(params.imei), 'rainfall', params)),
  ),
  '/iot/monitorData/getByItemID': takes.get(({ params }) => {
    // Splits at the first underscore, so the name of the item may contain more of them: 'a_b_c'
    // gives 'a' and 'b_c'. Without an underscore both parts are undefined.
    const [, imei, itemTypeName] = /^([^_]*)_(.*)$/.exec(params.itemId) ?? []
    // Whole hours are asked for from one to the other: what was measured at the end belongs to the next one.
    return history(deviceOf(imei), itemTypeName, params).filter((found) => found.deviceUpdateTime !== params.dateEnd)
  }),

  '/iot/facilityApp/getInstallInfo': takes.get(({ params }): InstallInfo => {
    const station = registered(params.id)
    const { name, district2, x, y, rfPipePoint, wellDepth, wellHeight, elevation, diameter } = fullRow(station)
    return {
      info: { name, district2, x, y, rfPipePoint },
      param: { position: addressText(station), wellDepth, wellHeight, elevation, diameter },
    }
  }),

  '/iot/facilityLog/getFacilityLogListByFacilityId': takes.get(({ params }) => {
    // The defaults leave the range open: every text is at or after '', and a date that begins with
    // 2 comes before '9'. An empty type matches all logs.
    const { facilityId, startDate = '', endDate = '9', type } = params
    const found = workLogs.value.filter(
      (log) =>
        log.facilityId === Number(facilityId) &&
        log.operDate >= startDate &&
        log.operDate <= endDate &&
        (!type || log.type === type),
    )
    return pageOf(found, params)
  }),
  '/iot/facilityLog/save': takes.get(({ params }): StoredWorkLog => {
    const { type = '', content = '', operDate, operPerson } = params
    // Keeps the id of the station that was found, not the parameter as sent, since the list
    // compares it strictly with a number.
    const { facilityId } = registered(params.facilityId)
    if (!operDate) throw new Refusal('请选择日志时间')
    const log: StoredWorkLog = { id: newId(), facilityId, type, content, operDate, operPerson }
    // Goes to the front even if its operDate is older than that of the others: the order is that
    // of saving.
    workLogs.value.unshift(log)
    return log
  }),
}
