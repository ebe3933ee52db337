import { monitorStatService, type MonitoredStation } from '@/net/monitorStatService'

/** The plants and pump stations of the city. A list that does not come counts as empty: the map is there without it. */
async function stationsOf(facilityTypeName: 'CSPS-Sewage' | 'Pure-Pump'): Promise<MonitoredStation[]> {
  try {
    return (await monitorStatService.getCurrentUserFacilityMonitorByType({ facilityTypeName })) || []
  } catch (error) {
    console.error('[失败]查询厂站', error)
    return []
  }
}

export const facilityModel = {
  /** The measuring stations of each plant under `obj`, and the first of each as `data`. */
  async getSewageData() {
    const obj: Record<string, MonitoredStation[]> = {}
    for (const station of await stationsOf('CSPS-Sewage')) (obj[station.UnitsName ?? ''] ??= []).push(station)
    return { obj, data: Object.values(obj).map(([first]) => first!) }
  },

  /** The list also holds parts of plants, whose names begin otherwise. */
  async getPumpData() {
    return (await stationsOf('Pure-Pump')).filter(({ name = '' }) => name.indexOf('泵站') > 0)
  },
}
