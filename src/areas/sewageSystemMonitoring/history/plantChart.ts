/*
 * Lists what can be charted of a plant: the measured items of its points, the depth at its inlets,
 * and the daily samples as a point of their own. Device values are loaded by item id through
 * `drawReadings`, while samples come from the daily records of plants and are drawn here. Requests
 * start when an item's `load` is called with a window.
 */
import { monitorStatService } from '@/net/monitorStatService'
import { drawReadings, lineDrawing, type HistoryItem, type HistoryPoint } from './history'
import { isInlet, type PlantPoint, type PointItem } from '../system/plantPoints'

/** The depth of all that flows in is measured by devices of the plants' own. */
const inletDepths: Record<string, string> = {
  大坦沙一二期进水: 'DTS01C_LIT01',
  大坦沙三期进水: 'DTS01C_LIT02',
  猎德进水: 'LD01C_LIT01',
  沥滘进水: 'LJ01C_LIT01',
}

/**
 * An item without `monitorType` brings its own unit. For others the code in the type name decides,
 * and what is neither LIT nor FQIT counts as a concentration.
 */
function unitOf({ itemTypeName, monitorType, measureUnit = '' }: PointItem): string {
  if (!monitorType) return measureUnit
  if (itemTypeName.includes('LIT')) return 'm'
  return itemTypeName.includes('FQIT') ? 'm³/h' : 'mg/L'
}

/** The acidity, which has no unit and never comes near 0. */
const acidity = 'Z60'

/**
 * An item's own `imei` goes before that of its point, since the two together with the type name
 * form the id that is asked for.
 */
function measuredItem(point: PlantPoint, item: PointItem): HistoryItem {
  const { itemTypeName, imei = point.imei, name = item.itemName ?? itemTypeName } = item
  const axis = itemTypeName === acidity ? { axisName: name, min: 5 } : { axisName: `${name}(${unitOf(item)})` }
  return { name, load: (window) => drawReadings(`${imei}_${itemTypeName}`, window, { name, ...axis }) }
}

/**
 * The depth is found by the exact name of the point. An inlet that is not in the table keeps its
 * entry but loads nothing, without a request.
 */
function inletDepth(point: PlantPoint): HistoryItem {
  const itemId = inletDepths[point.name ?? '']
  const chart = { name: '进水水深', axisName: '进水水深(m)' }
  return { name: '总进水水深', load: async (window) => (itemId ? drawReadings(itemId, window, chart) : undefined) }
}

/** What people at the plant measure once a day. */
const sampled = [
  { name: 'COD', field: 'cod', unit: 'mg/L' },
  { name: '氨氮', field: 'ammonia', unit: 'mg/L' },
  { name: '日均处理水量', field: 'treatmentCapacity', unit: '万吨/日' },
] as const

const sampledItems = (plantName: string) =>
  sampled.map(({ name, field, unit }): HistoryItem => ({
    name,
    // The request takes days and names no plant, so the times are cut off the window and the
    // records of other plants are dropped afterwards. Dates are sorted as text, which needs them
    // in year-month-day form.
    async load({ startDate, endDate }) {
      const period = { dateStart: startDate.slice(0, 10), dateEnd: endDate.slice(0, 10) }
      const answer = await monitorStatService.getSewageDailyData({ ...period, pageSize: 999, pageNumber: 1 })
      const days = (answer?.records ?? [])
        .filter(({ wasteWater }) => wasteWater === plantName)
        .sort((a, b) => a.date.localeCompare(b.date))
      const values = days.map((day) => day[field] ?? '-')
      // Ten units of room above the highest value: 52.3 ends the axis at 62.3. Gaps ("-") count as
      // 0 here.
      const max = values.reduce<number>((top, value) => Math.max(top, Number(value) || 0), -1) + 10
      return lineDrawing({ name, axisName: `${name}(${unit})`, times: days.map(({ date }) => date), values, max })
    },
  }))

/** All that can be charted of a plant; nothing when none of its points is monitored. */
export function plantChart(plantName: string, points: PlantPoint[]): HistoryPoint[] {
  if (!points.length) return []
  const monitored = points.map((point) => ({
    name: point.name ?? '',
    items: [
      ...(point.items ?? [])
        .filter(({ itemTypeName }) => itemTypeName !== 'information')
        .map((item) => measuredItem(point, item)),
      ...(isInlet(point.name) ? [inletDepth(point)] : []),
    ],
  }))
  return [...monitored, { name: '人工抽样', items: sampledItems(plantName) }]
}
