import type { MonitoredFacility } from '@/net/deviceIotService'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import { monitorStatService } from '@/net/monitorStatService'
import type { SystemPump } from '@/net/monitorStat/sewage'
import { isSessionEnd } from '@/net/requestFailure'
import { userStore } from '@/session/userStore'
import { groupBy } from '@/shell/groupBy'
import { isPumpStation, exceptionListAt, exceptionLists, systemOf, type PunchPoint } from '@/areas/onlineMonitor'
import { plantOf, stationName, withPlans } from '@/areas/sewageSystemMonitoring'

/** A point that is due today, with its place on the map. */
export interface CheckPoint extends PunchPoint {
  title: string
  x?: number | string
  y?: number | string
  exceptions: string[]
}

type Station = Pick<MonitoredFacility, 'name' | 'district2' | 'UnitsName' | 'x_urban' | 'y_urban'>

/** A plant has several measuring stations, and is called like its system by whoever checks in there. */
export function plantsAmong(stations: Station[]): CheckPoint[] {
  const plants = new Map(stations.map((station) => [station.district2, station]))
  return [...plants.values()].map(({ district2 = '', UnitsName = district2, x_urban: x, y_urban: y }) => ({
    checkPoint: district2,
    checkType: '净水厂',
    sewageSystem: district2,
    title: UnitsName,
    x,
    y,
    exceptions: exceptionLists.sewageErrorList,
  }))
}

/** Stations are called as on the page of their sewage system: a point is known by its name alone. */
export const pumpsAmong = (stations: Station[], planned: SystemPump[]): CheckPoint[] =>
  withPlans(stations, planned).flatMap(({ station, pump }) => {
    if (!station || !isPumpStation(station)) return []
    const { district2 = '', x_urban: x, y_urban: y } = station
    const name = stationName({ station, pump })
    return {
      checkPoint: name,
      checkType: '泵站',
      sewageSystem: district2,
      title: name,
      x,
      y,
      exceptions: exceptionLists.pumpErrorList,
    }
  })

/**
 * A system without a plan keeps the names by which its stations are monitored. Check-ins belong to a point by its name
 * alone, so it is asked for twice before that.
 */
async function askPlanned(system: string): Promise<SystemPump[]> {
  const ask = () => monitorStatService.getInfoBySewageName({ sewageName: plantOf(system).system })
  try {
    return (await ask().catch(ask))?.pumps ?? []
  } catch (error) {
    if (isSessionEnd(error)) throw error
    return []
  }
}

async function askPumps(): Promise<CheckPoint[]> {
  const stations = await monitorStatService.getCurrentUserFacilityMonitorByType({ facilityTypeName: 'Pure-Pump' })
  const systems = [...groupBy(stations ?? [], ({ district2 = '' }) => district2)]
  const points = await Promise.all(systems.map(async ([system, own]) => pumpsAmong(own, await askPlanned(system))))
  return points.flat()
}

/** Gauges by which somebody is assessed, where this user may check in. */
export const gaugesAmong = (
  stations: Pick<MonitoredFacility, 'name' | 'facilityTypeName' | 'checkPoint' | 'district2' | 'x' | 'y'>[],
  hasRole: (code: string) => boolean,
): CheckPoint[] =>
  stations.flatMap(({ name = '', facilityTypeName, checkPoint, district2, x, y }) => {
    const list = exceptionListAt(facilityTypeName, checkPoint, hasRole)
    if (facilityTypeName !== 'WD' || !Number(checkPoint) || !list) return []
    const point = {
      checkPoint: name,
      checkType: '液位计',
      sewageSystem: systemOf(district2),
      title: name,
      x,
      y,
    } as const
    return { ...point, exceptions: exceptionLists[list] }
  })

/** The kinds of point, with what is due of each. */
export const pointKinds = {
  sewage: {
    checkType: '净水厂',
    icon: 'wushuichang',
    ask: async () =>
      plantsAmong(
        (await monitorStatService.getCurrentUserFacilityMonitorByType({ facilityTypeName: 'CSPS-Sewage' })) ?? [],
      ),
  },
  pump: {
    checkType: '泵站',
    icon: 'bengzhan',
    ask: askPumps,
  },
  WD: {
    checkType: '液位计',
    icon: 'shuizhizhuodu',
    ask: async () => gaugesAmong(await deviceIotFacade.getCurrentUserFacilitysMonitorMin(), userStore.hasPermission),
  },
}
export type PointKind = keyof typeof pointKinds
