/*
 * Serves the water levels of pipe gauges, by facility, by period and as pipe lengths per part of
 * the city. One list of gauges, made of the monitored WD devices and 900 generated ones, feeds all
 * the handlers. regionOf places each gauge on the map, and the handlers group or filter by the
 * names it returns. Readings are worked out on request from a gauge's usual level and the period
 * asked for.
 */
import type { PipeLengthRow, WaterLineStatRow } from '../../../src/areas/reportCenter/fullPipe/waterLineStatsService'
import type { MonitoredFacility } from '../../../src/net/deviceIot/facilityRecords'
import { subZoneAt, type Place } from '../../city/places'
import { chance } from '../../city/readings'
import { devices, systemOf, systems } from '../../city/stations'
import { dayText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { remember } from '../../state'
import { fullRow } from '../onlineMonitor/stations'

export interface Gauge extends Place {
  imei: string
  catchment: string
  ownership: string
  pipeLevel: string
  pipeType: string
  diameter: number
  /** Its mean level in an average period; 0 for one that is silent. */
  usual: number
  /** The same level in every period. */
  steady?: boolean
}

const grades = ['主干管', '干管', '支管']

/** Gauges that report their means only: the monitoring screens do not show them. */
export const meanGauges = (count: number) =>
  Array.from({ length: count }, (_, at): Gauge => {
    const imei = String(869036000000000 + at)
    // Each property draws with its own text, so a gauge's values do not follow one another, and
    // the imei ties them to this gauge.
    const roll = (what: string) => chance(`${what} ${imei}`)
    // The first systems are the largest.
    const { x, y, catchment } = systems[Math.floor(roll('system') ** 1.4 * systems.length)]!
    // The grade picks both the diameter and the name in grades, so the two lists must keep the
    // same order. A roll of 0.5 gives grade 1: 干管 with a diameter of 1.
    const grade = Math.floor(roll('grade') * 3)
    const diameter = [1.8, 1, 0.5][grade]!
    return {
      ...{ imei, catchment, diameter, x: x + (roll('x') - 0.5) * 2400, y: y + (roll('y') - 0.5) * 5000 },
      ownership: roll('owner') < 0.15 ? 'Lumeno' : '排水公司',
      pipeLevel: grades[grade]!,
      pipeType: roll('type') < 0.25 ? 'canal' : 'pipe',
      usual: roll('silent') < 0.06 ? 0 : diameter * (0.25 + roll('level') + 0.3 * chance(catchment)),
    }
  })

const monitored = devices.filter(({ type }) => type === 'WD')
/**
 * Monitored stations have no grade of their own here, so they take the three in turn by position.
 */
const seeds: Gauge[] = [
  ...monitored.map((station, at) => ({
    ...{ imei: station.imei, x: station.x, y: station.y, ownership: station.ownership },
    ...{ catchment: systemOf(station).catchment, pipeLevel: grades[at % 3]!, pipeType: 'pipe', diameter: 1 },
    usual: station.offline ? 0 : station.quantities[0]!.usual,
  })),
  ...meanGauges(900),
]
export const gauges = remember(() => seeds)

/** This server names a branch without "分公司", and counts its areas in words. */
function regionOf(gauge: Gauge) {
  // A gauge outside all sub-zones falls back to these names, so later code always has a region to
  // group by.
  const { zone = '中', district = '天河区', name = '片区1' } = subZoneAt(gauge) ?? {}
  // Only the last character of the name counts: 片区2 gives index 1 and so 片区二. The word list covers
  // 1 to 4.
  const manageArea = `片区${'一二三四'[Number(name.at(-1)) - 1]}`
  return {
    district1: district,
    district2: gauge.catchment,
    subsidiary: `${zone}区`,
    manageArea,
    numbered: `${zone}区${name}`,
  }
}

function facilityOf(gauge: Gauge): MonitoredFacility {
  const { imei, ownership, diameter } = gauge
  const { district1, district2, subsidiary } = regionOf(gauge)
  const station = monitored.find((one) => one.imei === imei)
  // The branch name comes after the spread so that it replaces the one in the full row, and the
  // role filter below sees the same form for both sorts of gauge.
  if (station) return { ...fullRow(station), subsidiary }
  const items = [
    { itemTypeName: 'ultrasoundWaterLine', alarmHeight: diameter * 1.2 },
    { itemTypeName: 'information', setupMethod: '窨井', devOps: '厂家运维', ownership },
  ] satisfies MonitoredFacility['items']
  return { imei, ownership, facilityTypeName: 'WD', district1, district2, subsidiary, items }
}

function readingsOf(imeis: unknown, start: string, end: string): WaterLineStatRow[] {
  if (!Array.isArray(imeis) || !start || !end) throw new Refusal('参数不完整', 400)
  // A reversed period, or one that starts after today, is a valid question with no readings,
  // unlike missing parameters, which are refused.
  if (start > end || start > dayText()) return []
  const asked = new Set(imeis)
  // One factor serves the whole period, so the gauges that are not steady rise and fall together.
  // A silent gauge stays at 0.00.
  const wetness = 0.85 + 0.3 * chance(start + end)
  return gauges.value
    .filter(({ imei }) => asked.has(imei))
    .map((gauge) => {
      const { imei, diameter, pipeLevel, pipeType, usual, steady } = gauge
      const { district1, district2, subsidiary, manageArea } = regionOf(gauge)
      const ultrasoundWaterLine = (steady ? usual : usual * wetness).toFixed(2)
      return { imei, diameter, pipeLevel, pipeType, ultrasoundWaterLine, district1, district2, subsidiary, manageArea }
    })
}

/** Kilometres of pipe that a gauge of each grade stands for. */
const stretches = {
  主干管: ['mainPipeLength', 1],
  干管: ['secondPipeLength', 2],
  支管: ['branchPipeLength', 5],
} as const

/** A row for each part of the city, or for each part of the part that is asked for. */
function pipeLengths(filterType: number, filterValue: string) {
  const rows = new Map<string, PipeLengthRow>()
  for (const gauge of gauges.value) {
    const { district1, district2, subsidiary, numbered } = regionOf(gauge)
    const system = district2.replace('集水区', '')
    // filterType counts from 1: the drainage system, the district, then the branch. Other numbers
    // find no entry and are refused below.
    const part = [system.replace('水', ''), district1, `${subsidiary}分公司`][filterType - 1]
    if (!part) throw new Refusal('筛选类型不正确', 400)
    if (filterValue && part !== filterValue) continue
    // With a filter value the rows go one level down: a branch splits into its systems, a system
    // or district into numbered sub-zones.
    const district = filterValue ? (filterType === 3 ? system : numbered) : part
    const row = rows.get(district) ?? { district, mainPipeLength: 0, secondPipeLength: 0, branchPipeLength: 0 }
    const [field, kilometres] = stretches[gauge.pipeLevel as keyof typeof stretches]
    // Adds the gauge's stretch to the column of its grade. One 主干管 and two 干管 gauges make 1 and 4
    // kilometres.
    rows.set(district, { ...row, [field]: Number(row[field]) + kilometres })
  }
  return [...rows.values()]
}

/** The data roles of the whole city: with the gauges of the past, and as it is now. */
const cityRoles = [3, 15]

export const fullPipeServices: Handlers = {
  '/iot/facility/getFacilityRealTimeDataByDataRoleId': takes.get(({ user, params }) => {
    const id = Number(params.dataRoleId)
    const role = user.dataRoles.find((one) => one.id === id)
    if (!role && !cityRoles.includes(id)) throw new Refusal('没有该数据角色')
    // A role the user holds narrows the list to branches named in it: 在线监测-中区-旧版 keeps 中区. A city
    // role that the user does not hold lets every gauge through.
    return gauges.value.map(facilityOf).filter(({ subsidiary }) => !role || role.name.includes(subsidiary!))
  }),
  '/iot/dataHistory/getWaterLineDayStatsAvg': takes.json(({ params }) =>
    readingsOf(params.imeis, params.startDate, params.endDate),
  ),
  '/iot/dataHistory/getWaterLineMonthStatsAvg': takes.json(({ params }) =>
    readingsOf(params.imeis, params.startMonth, params.endMonth),
  ),
  '/iot/dataHistory/getPipeLength': takes.get(({ params }) =>
    pipeLengths(Number(params.filterType), params.filterValue),
  ),
}
