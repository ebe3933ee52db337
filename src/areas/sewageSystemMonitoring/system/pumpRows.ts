import type { MonitoredFacility } from '@/net/deviceIot/facilityRecords'
import type { SystemPump } from '@/net/monitorStat/sewage'
import { displayNumFormat } from '../plants/plantTable'

export interface PumpRow {
  name: string
  /** What it is built for, in 10,000 tonnes a day. */
  monitorValue: unknown
  waterLine: string
  cod?: string
  flow?: string
  hasOnlineData: boolean
  /** Name of the monitored station behind it; staff check in only where there is one. */
  formatBeforeName?: string
}

interface Entry<S> {
  station?: S
  pump?: SystemPump
}

/** Monitored stations with their plans, then those that are only planned. Their names are alike, not the same. */
export function withPlans<S extends { name?: string }>(stations: S[], pumps: SystemPump[]): Entry<S>[] {
  const entries: Entry<S>[] = stations.map((station) => ({ station }))
  for (const pump of pumps) {
    const entry = entries.find(({ station }) => pump.name && station?.name?.includes(pump.name))
    if (entry) entry.pump = pump
    else entries.push({ pump })
  }
  return entries
}

/** What people call a station, and check in under: as it stands in the plans. */
export const stationName = ({ station, pump }: Entry<{ name?: string }>) => pump?.name || station?.name || ''

const notConnected = { cod: '待接入', flow: '待接入', waterLine: '待接入', hasOnlineData: false }

/** Two decimals at most matter to those who read it in the street. */
const shown = (value: unknown) => displayNumFormat(value) || '-'

/** One station stands in the plans with a tab before its name, and is no longer run. */
const leftOut = '\t大坦沙5号泵站'

/** The planned stations of a system joined with those that are monitored, and when the latest sump was measured. */
export function pumpTable(
  pumps: SystemPump[],
  stations?: MonitoredFacility[],
): { rows: PumpRow[]; updateTime: string } {
  if (!stations) {
    const rows = pumps.map(({ name, desginSize }) => ({ name, monitorValue: desginSize || '-', ...notConnected }))
    return { rows, updateTime: '' }
  }
  let updateTime = ''
  const rows = withPlans(stations, pumps)
    .filter(({ pump }) => pump?.name !== leftOut)
    .flatMap(({ station, pump }): PumpRow[] => {
      const row = { name: stationName({ station, pump }), monitorValue: capacityOf(pump) }
      if (!station) return [{ ...row, ...notConnected }]
      const { name: formatBeforeName = '', items = [] } = station
      // Parts of plants and sluices are monitored in the same list.
      if (/[厂闸]/.test(formatBeforeName) || !items.length) return []
      const live: PumpRow = { ...row, waterLine: '—', hasOnlineData: true, formatBeforeName }
      for (const { itemTypeName, itemName, dValue, deviceUpdateTime = '' } of items) {
        if (itemTypeName.includes('COD')) live.cod = shown(dValue)
        if (itemTypeName.includes('FQIT')) live.flow = shown(dValue)
        if (!itemTypeName.includes('LIT') || itemName !== '集水池') continue
        live.waterLine = `${shown(dValue)}(${designLevel(pump)})`
        if (Number(dValue) && deviceUpdateTime > updateTime) updateTime = deviceUpdateTime
      }
      return [live]
    })
  return { rows: rows.sort((a, b) => Number(b.hasOnlineData) - Number(a.hasOnlineData)), updateTime }
}

const capacityOf = (pump?: SystemPump) => Number(Number(pump?.capacity ?? 0).toFixed(2)) || '—'

/** The depth of water in the sump that the station is designed for. */
function designLevel({ desginWaterLine, collectTankHigh }: Partial<SystemPump> = {}): string {
  const depth = (Number(desginWaterLine) || 0) - (Number(collectTankHigh) || 0)
  return depth ? depth.toFixed(2) : '—'
}
