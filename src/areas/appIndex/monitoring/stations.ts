/*
 * Fills the map for the monitoring module along two independent paths: one waits for the gauges'
 * lists, then opens their legends and fits their icons to the zoom; the other fetches plants and
 * pump stations and draws them. Both check after waiting that the module is still open.
 */
import type { MonitoredFacility } from '@/net/deviceIotService'
import { facilityModel } from '@/areas/onlineMonitor'
import { isNear } from './stationSigns'
import { picture } from '@/shell/pictures'
import type { MapPage } from '../page/mapPage'

/** Gauges whose signs the legend explains while the page shows what is measured. */
const gauges = ['WD', 'RF', 'Pressure']

/** Shows what the city measures: gauges as soon as their lists are there, plants and pump stations. */
export async function showStations(page: MapPage) {
  // Asked after each wait, because the user may have gone to another module meanwhile, whose map
  // must stay untouched.
  const isWanted = () => page.isReady && page.currentModuleId === 'zxjc'
  const explain = async () => {
    await page.apiInstance.getFacilityPoints()
    if (!isWanted()) return
    for (const facilityTypeName of gauges) {
      if (!page.mapEntity.getFacilityConfigByType(facilityTypeName)?.facilities?.length) continue
      page.mapEntity.emit('openMapLegend', { showIcon: true, facilityTypeName })
    }
    // At zoom 7 gauges become pins, at zoom 6 points.
    page.panels.onlineMonitor?.resetFacilityIcon(isNear(page.baseView))
  }
  const draw = async () => {
    const [{ data: plants }, pumps] = await Promise.all([facilityModel.getSewageData(), facilityModel.getPumpData()])
    if (!isWanted()) return
    // Cleared only once both answers are there, so a repeated call replaces the signs instead of
    // doubling them.
    page.facilityLayer.removeAll()
    place(page, plants, 'facility/sewage', 35)
    place(page, pumps, 'facility/pump', 34)
  }
  await Promise.all([explain(), draw()])
}

function place({ apiInstance, facilityLayer }: MapPage, stations: MonitoredFacility[], stem: string, size: number) {
  const symbol = { type: 'picture-marker', url: picture(stem), width: size, height: size } as const
  for (const station of stations) {
    const { x_urban: x, y_urban: y } = station
    // Skips stations whose coordinate is missing, empty, zero or not a number.
    if (Number(x) && Number(y)) apiInstance.createPictureMarkSymbol(facilityLayer, x!, y!, symbol, station)
  }
}
