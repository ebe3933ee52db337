import type { MonitoredFacility, MonitorItem } from '@/net/deviceIot/facilityRecords'
import { drawReadings, type HistoryItem, type HistoryPoint } from './history'
import type { PumpRow } from '../system/pumpRows'

/** Only these are charted. */
const kinds = [
  { code: 'COD', name: 'COD', unit: 'mg/L' },
  { code: 'LIT', name: '水深', unit: 'm' },
  { code: 'FQIT', name: '瞬时流量', unit: 'm³/h' },
]

function itemOf(imei: string, { itemTypeName, itemName = '' }: MonitorItem): HistoryItem[] {
  const kind = kinds.find(({ code }) => itemTypeName.includes(code))
  if (!kind) return []
  const name = itemName + kind.name
  const short = kind.code === 'COD' ? 'COD' : name
  const chart = { name: short, axisName: `${short}(${kind.unit})` }
  return [{ name, load: (window) => drawReadings(`${imei}_${itemTypeName}`, window, chart) }]
}

/** All that can be charted of the listed pump stations. Some have no device, or none that measures these. */
export const pumpStationChart = (rows: PumpRow[], stations: MonitoredFacility[] = []): HistoryPoint[] =>
  rows.map(({ name }) => ({
    name,
    items: stations
      .filter((station) => station.name?.includes(name))
      .flatMap(({ imei, items = [] }) => items.flatMap((item) => itemOf(imei, item))),
  }))
