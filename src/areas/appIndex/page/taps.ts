import { nowAs } from '@/components/form/dates'
import type { Graphic, TapEvent } from '@/map/contract'
import { openScreen } from '@/shell/navigation'
import { searchedPlace } from '../search/searchedPlace'
import type { MapPage } from './mapPage'
import { modeQuery } from './modeNumbers'
import { takeTap } from './modes'
import { declarations } from './panelTable'

/** Answers a tap that nobody else has claimed. */
export async function answerTap(page: MapPage, tap: TapEvent) {
  const { results } = await page.baseView.hitTest(tap)
  const sign = results[0]?.graphic
  // The query tool asks what stands at a place, and a device's own page answers that best.
  const isAsking = page.mode === modeQuery || !page.isChoosing()
  if (sign && isAsking && openDevice(page, sign)) return
  const general = () => {
    for (const { freeTap } of declarations) freeTap?.(page, tap, sign)
    if (sign?.attributes.type === 'location' && page.currentLocation) void page.queryByCircle(page.currentLocation, 10)
    const searched = searchedPlace(sign)
    if (searched) page.getEndPoint(searched)
  }
  takeTap(page, tap, general, sign)
}

/** A monitoring device shows what it measures. Answers whether there was one. */
function openDevice(page: MapPage, { layer, attributes }: Graphic): boolean {
  if (!layer?.id.startsWith('facility-graphicLayer')) return false
  const { facilityTypeName, district2: sewageName, item } = attributes
  const isPump = facilityTypeName === 'Pure-Pump'
  if (isPump || facilityTypeName === 'CSPS-Sewage') {
    const latestDate = nowAs('date')
    void openScreen('sewageSystemMonitoringDetail', { query: { sewageName, isPump, latestDate } })
  } else {
    void page.withPanel('onlineMonitor', (panel) => panel.openFacilityDetail(item))
  }
  return true
}
