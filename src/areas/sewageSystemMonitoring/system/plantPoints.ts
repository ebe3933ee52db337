import type { MonitoredFacility, MonitorItem } from '@/net/deviceIot/facilityRecords'
import { byUnit } from '@/areas/onlineMonitor'

/** An item that another device measures for a point keeps that device's number. */
export type PointItem = MonitorItem & { imei?: string; monitorType?: 'Pure-Sewage' }
export interface PlantPoint extends MonitoredFacility {
  items?: PointItem[]
}

/** The monitoring points of a plant, with what its own device measures at each of them. */
export function pointsOf(plantName: string, points: PlantPoint[], devices: MonitoredFacility[]): PlantPoint[] {
  const own = devices.filter(({ name }) => name === plantName)
  return (byUnit(points).get(plantName) ?? []).map((point) => ({
    ...point,
    items: [
      ...(point.items ?? []),
      ...own.flatMap(({ imei, items = [] }) =>
        items
          .filter(({ monitorPosition }) => monitorPosition === point.name)
          .map((item): PointItem => ({ ...item, imei, monitorType: 'Pure-Sewage' })),
      ),
    ],
  }))
}

export interface PointRow {
  name: string
  /** Flow in 10,000 tonnes a day. */
  monitorValue: string
  cod?: unknown
  nh?: unknown
}

export const isInlet = (name = '') => name.includes('进水')

const before = (a = '', b = '') => (a < b ? -1 : Number(a > b))
const sorted = (items: PointItem[] = []) => [...items].sort((a, b) => before(a.itemTypeName, b.itemTypeName))

/** Litres per second as 10,000 tonnes a day. */
const dailyFlow = (value: unknown) => (Number(value) ? (Number(value) * 3.6 * 0.0024).toFixed(2) : '-')

/** The points as their table lists them, inlets first, and when the first of them measured. */
export function pointTable(points: PlantPoint[]): { rows: PointRow[]; updateTime: string } {
  const rows = points.map(({ name = '', items }) => {
    const row: PointRow = { name, monitorValue: '待接入' }
    for (const { itemName, dValue } of sorted(items)) {
      if (itemName === '水流量') row.monitorValue = dailyFlow(dValue)
      if (itemName === 'CODcr') row.cod = dValue
      if (itemName === '氨氮') row.nh = dValue
    }
    return row
  })
  const others = rows.filter(({ name }) => !isInlet(name)).sort((a, b) => before(a.name, b.name))
  return {
    rows: [...rows.filter(({ name }) => isInlet(name)), ...others],
    updateTime: sorted(points[0]?.items)[0]?.deviceUpdateTime ?? '',
  }
}
