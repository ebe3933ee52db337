import { nowAs } from '@/components/form/dates'
import type { Graphic, TapEvent } from '@/map/contract'
import { openScreen } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import { modeQuery } from './modeNumbers'
import { takeTap } from './modes'
import { declarations } from './panelTable'

/** Answers a tap that nobody else has claimed. */
export async function answerTap(page: MapPage, tap: TapEvent) {
  const { results } = await page.baseView.hitTest(tap)
  const graphic = results[0]?.graphic
  if (graphic && openDevice(page, graphic)) return
  // While every tap asks for facilities, the way to a searched place would be out of reach.
  if (graphic && page.mode === modeQuery && offerWay(page, graphic)) return
  takeTap(page, tap, () => {
    for (const { freeTap } of declarations) freeTap?.(page, tap)
    const { type } = graphic?.attributes ?? {}
    if (type === 'location' && page.currentLocation) void page.queryByCircle(page.currentLocation, 10)
    if (graphic) offerWay(page, graphic)
  })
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

/** The sign of a searched place leads there. Answers whether there was one. */
function offerWay(page: MapPage, { geometry, attributes }: Graphic): boolean {
  if (attributes.type !== 'searchLoc' || geometry.type !== 'point') return false
  page.getEndPoint(geometry, attributes.name)
  return true
}
