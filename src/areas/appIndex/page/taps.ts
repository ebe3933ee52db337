import dayjs from 'dayjs'
import type { Graphic, TapEvent } from '@/map/contract'
import { problemPointService } from '@/net/problemPointService'
import { eventBus } from '@/shell/eventBus'
import { openScreen } from '@/shell/navigation'
import type { MapPage } from './mapPage'
import { modeIdle, modeProblemPointCheck, modeQuery } from './modeNumbers'
import { takeTap } from './modes'

/** Answers a tap that nobody else has claimed. */
export async function answerTap(page: MapPage, tap: TapEvent) {
  const { results } = await page.baseView.hitTest(tap)
  const graphic = results[0]?.graphic
  if (graphic && openDevice(page, graphic)) return
  // While every tap asks for facilities, the way to a searched place would be out of reach.
  if (graphic && page.mode === modeQuery && offerWay(page, graphic)) return
  takeTap(page, tap, () => {
    void findProblem(page, tap)
    if (page.currentModuleId === 'unitJudge') page.panels.unitBox?.init(tap)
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
    const latestDate = dayjs().format('YYYY-MM-DD')
    void openScreen('sewageSystemMonitoringDetail', { query: { sewageName, isPump, latestDate } })
  } else {
    page.panels.onlineMonitor?.openFacilityDetail(item)
  }
  return true
}

/** The sign of a searched place leads there. Answers whether there was one. */
function offerWay(page: MapPage, { geometry, attributes }: Graphic): boolean {
  if (attributes.type !== 'searchLoc' || geometry.type !== 'point') return false
  page.getEndPoint(geometry, attributes.name)
  return true
}

const listed = (texts: string | undefined, value: unknown) => !texts || texts.split(',').includes(String(value))

/** Where faults are examined, a tap opens the nearest one that the list shows too. */
async function findProblem(page: MapPage, { mapPoint: { x, y } }: TapEvent) {
  const isWanted = () =>
    page.currentModuleId === 'problemPointCheck' && [modeIdle, modeProblemPointCheck].includes(page.mode)
  if (!isWanted()) return
  const buffer = page.apiInstance.screenLengthToMapLength(page.baseView, 10)
  const near = await problemPointService.getListByPointAndBuffer({ x, y, buffer }).catch(() => [])
  if (!isWanted()) return

  const { searchForm, tabName } = page.panels.problemPointCheck ?? {}
  const problem = near?.find(
    ({ type, reviewStatus }) => listed(searchForm?.type, type) && listed(searchForm?.status || tabName, reviewStatus),
  )
  if (!problem) return
  page.mode = modeProblemPointCheck
  eventBus.emit('set-problem-detail-data', problem)
  eventBus.emit('drawn-promblem-lineAndPoint', { ...problem, draw: true })
}
