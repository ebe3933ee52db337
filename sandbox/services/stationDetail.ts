/*
 * Answers the requests of a station's detail page: current values, histories, installation data
 * and work logs. Handlers first resolve the id or imei to a station, which refuses unknown ones,
 * and then shape its readings. Only the work logs are kept here as state; the measured values come
 * from `readings` and `itemOf`.
 */
import dayjs from 'dayjs'
import type { InstallInfo, Reading, RealTimeItem, StoredWorkLog } from '../../src/net/deviceIot/facilityRecords'
import { addressText } from '../city/addresses'
import { readings, timeText } from '../city/readings'
import type { Station } from '../city/stations'
import { Refusal, type Handlers } from '../handler'
import { newId, remember } from '../state'
import { fullRow, itemOf, registered, stationOf } from './stations'

const logs = remember<StoredWorkLog[]>(() => [])

const minute = 60_000

const quantity = (station: Station, itemTypeName: string) =>
  station.quantities.find((other) => other.itemTypeName === itemTypeName)

/**
 * Gives the period as two timestamps in milliseconds. An end of ten characters, such as
 * YYYY-MM-DD, is moved to the last millisecond of that day; a longer one is taken as it stands.
 */
function between({ dateStart, dateEnd }: Record<string, unknown>): [number, number] {
  // `String` matters here: dayjs reads undefined as the current time, but the text 'undefined' as
  // invalid, so a missing date is refused.
  const [from, to] = [dayjs(String(dateStart)), dayjs(String(dateEnd))]
  if (!from.isValid() || !to.isValid()) throw new Refusal('请选择查询时间')
  // A day alone means the whole of it.
  return [from.valueOf(), (String(dateEnd).length > 10 ? to : to.endOf('day')).valueOf()]
}

/**
 * A quantity the station does not measure gives an empty list, before the dates are even looked
 * at.
 */
function history(station: Station, itemTypeName: string, params: Record<string, unknown>, every?: number): Reading[] {
  const measured = quantity(station, itemTypeName)
  if (!measured) return []
  return readings(station, measured, ...between(params), every).map(({ time, value }) => ({
    deviceUpdateTime: timeText(time),
    value,
  }))
}

export const stationDetailServices: Handlers = {
  '/iot/facilityApp/getRealTimeData': ({ params }) => {
    const station = registered(params.id)
    const monitor = station.quantities.map((measured): RealTimeItem => {
      const { dValue = '', deviceUpdateTime, sysUpdateTime } = itemOf(station, measured)
      return { nameCN: measured.name, dValue, time: sysUpdateTime, deviceUpdateTime }
    })
    return { monitor, onlineState: station.offline ? 0 : 1 }
  },

  '/iot/dataHistory/getDataByEvenTime': ({ params }) =>
    String(params.imeis)
      .split(',')
      .map((imei) => ({
        imei,
        data: history(stationOf(imei), params.itemCustom, params, Number(params.stepMinute || 5) * minute),
      })),
  '/iot/monitorData/getRfByImei': ({ params }) => {
    // Adds up the rain since midnight. A record at 00:00:00 opens the new day and counts towards
    // it: 1.0, 0.5, then 0.2 at midnight give 1, 1.5 and 0.2. This relies on records in order of
    // time. Rounding is applied to the output alone, so it does not build up in the sum.
    let sum = 0
    return history(stationOf(params.imei), 'rainfall', params).map((record) => {
      if (record.deviceUpdateTime.endsWith('00:00:00')) sum = 0
      sum += Number(record.value)
      return { ...record, changeValue: Number(sum.toFixed(1)) }
    })
  },
  '/iot/monitorData/getByItemID': ({ params }) => {
    // Splits at the first underscore, so the item's name may contain more: `123_a_b` gives `123`
    // and `a_b`. Without an underscore the imei is undefined and `stationOf` refuses it.
    const [, imei, item = ''] = /^(.*?)_(.*)$/.exec(params.itemId) ?? []
    return history(stationOf(imei), item, params)
  },

  '/iot/facilityApp/getInstallInfo': ({ params }): InstallInfo => {
    const station = registered(params.id)
    const { name, district2, x, y, rfPipePoint, wellDepth, wellHeight, elevation, diameter } = fullRow(station)
    return {
      info: { name, district2, x, y, rfPipePoint },
      param: { position: addressText(station), wellDepth, wellHeight, elevation, diameter },
    }
  },
  '/iot/facilityLog/getFacilityLogListByFacilityId': ({ params }) => {
    // Going through `registered` refuses unknown ids and yields the numeric id that the strict
    // comparison below needs.
    const { facilityId } = registered(params.facilityId)
    const records = logs.value.filter((log) => log.facilityId === facilityId)
    return { records, totalRecord: records.length }
  },
  '/iot/facilityLog/save': ({ params }): StoredWorkLog => {
    const { type, content, operDate, operPerson } = params
    const log: StoredWorkLog = {
      id: newId(),
      facilityId: registered(params.facilityId).facilityId,
      ...{ type, content, operDate, operPerson },
    }
    // Added at the front, so lists show the log saved last first.
    logs.value.unshift(log)
    return log
  },
}
