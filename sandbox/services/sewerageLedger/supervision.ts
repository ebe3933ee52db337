/*
 * Makes up the supervision statistics, of which nothing is stored. Each request goes through
 * regionsOf, which turns region names and a period into a number of units and of work done; the
 * handlers then take fixed parts of that work for their tables. The numbers hang on the names, the
 * period and the clock, so tables for the same request agree with one another.
 */
import { branches, subRegionsOf } from '../../../src/areas/sewerageLedger/statFilter'
import { sumOf } from '../../../src/components/figures'
import type { NhFlowStat, RegulationAuditStat, UnitRegulatoryStat } from '../../../src/net/monitorStat/units'
import { day, now } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { chance, someOf } from './baseFigures'

/** The regions that are asked for, each with the work that was done there in the period. */
function regionsOf({ region, subRegions, startTime, endTime }: Call['params']) {
  if (!region || !startTime || !endTime) throw new Refusal('统计方式和时间不能为空')
  const began = Date.parse('2021-01-01')
  // Nothing counts before the first day of 2021. A day is added to the end so that the last day
  // counts in full: the same start and end date makes one day.
  const [from, to] = [Math.max(began, Date.parse(startTime)), Date.parse(endTime) + day]
  // Held between 0 and 1, so an end before the start gives no work and one in the future no more
  // than all of it.
  const share = Math.min(1, Math.max(0, (to - from) / (now() - began)))
  const names: string[] = subRegions ? subRegions.split(',') : subRegionsOf(region, '公司本部', branches)
  return names.map((name) => {
    const units = someOf(300, 2400, region, name)
    // The pace lies between 0.3 and 0.9 and depends on the name alone, so done never exceeds units
    // and grows with the period. With 1000 units, a share of 0.5 and a chance of 0.5, it is 1000 ×
    // 0.5 × 0.6 = 300.
    const done = Math.round(units * share * (0.3 + 0.6 * chance(name)))
    return { name, units, done, of: (part: number) => Math.round(done * part) }
  })
}
type Region = ReturnType<typeof regionsOf>[number]

/**
 * Values are rounded for each region before they are added, so a total matches the sum of the
 * regions' columns.
 */
const all = (regions: Region[], count: (region: Region) => number) => sumOf(regions.map(count))
/** A record for each column of a table, with that part of each region's work. */
const columns = (regions: Region[], ...parts: number[]) =>
  parts.map((part) => Object.fromEntries(regions.map(({ name, of }) => [name, of(part)])))

/** Wells for each supervision, and tonnes a day for each well. */
const kinds = { 雨水: [1.1, 0], 污水: [1.3, 18.37], 雨污合流: [0.2, 26.52] } as const
/**
 * The flow is worked out from the rounded number of wells, so the two agree. For 污水 and 100
 * supervisions that is 130 wells and 130 × 18.37 = 2388.1 tonnes a day.
 */
const wells = (done: number, [count, flow]: readonly [number, number]) => ({
  个数: Math.round(done * count),
  '流量总和(吨/日)': Math.round(done * count) * flow,
})

export const supervisionFigures: Handlers = {
  '/gateway/vrek/unitRegulationYear/statRegulationAudit': takes.get(({ params }): RegulationAuditStat => {
    const regions = regionsOf(params)
    const total = (part: number) => all(regions, ({ of }) => of(part))
    // In each of the three tables the first part is the sum of the other three, such as 0.05 +
    // 0.02 + 0.79 = 0.86. Keep that when changing a part; only rounding may make the columns
    // differ slightly.
    return {
      totalUnit: all(regions, ({ units }) => units),
      totalAuditCompany: total(0.86),
      totalAuditCompanyWell: total(2.2),
      totalAuditOperation: total(0.7),
      totalAuditOperationWell: total(1.8),
      totalVerify: total(0.55),
      statUnitRegulation: columns(regions, 1, 0.09, 0.86, 0.05),
      statAuditMonitor: columns(regions, 0.86, 0.05, 0.02, 0.79),
      statAuditOperation: columns(regions, 0.79, 0.06, 0.03, 0.7),
    }
  }),

  '/gateway/vrek/uploadUnitFileLog/statUnitRegulatory': takes.get(({ params }): UnitRegulatoryStat => {
    const regions = regionsOf(params)
    const [targetCount, unitCount] = [all(regions, ({ done }) => done), all(regions, ({ units }) => units)]
    // A region without work has no reading and gives 0; the others lie between 18 and 35.
    const ammonia = ({ name, done }: Region) => (done ? 18 + 17 * chance('NH', name) : 0)
    // Weighted by the work done: 100 supervisions at 20 and 300 at 30 give 11000 / 400 = 27.5.
    // With no work at all it stays 0 instead of dividing by zero.
    const ws = targetCount && all(regions, (region) => ammonia(region) * region.done) / targetCount
    return {
      regulatory: {
        rate: unitCount && targetCount / unitCount,
        targetCount,
        unitCount,
        wellCount: Math.round(targetCount * 2.6),
      },
      regulatoryWellNH: { ws, hs: ws * 0.62 },
      statVerifyUnit: regions.map((region) => ({
        区域: region.name,
        已监管次数: region.done,
        单元数: region.units,
        监管率: region.done / region.units,
        '已监管污水接驳井氨氮加权浓度(mg/L)': ammonia(region),
      })),
      statRegulatoryWellFlow: Object.entries(kinds).map(([kind, sizes]) => ({
        分类: `已监管接驳井-${kind}`,
        ...Object.fromEntries(
          regions.map(({ name, done, of }) => [name, { ...wells(done, sizes), 单元个数: of(0.9) }]),
        ),
      })),
      statRegulatory: regions.map(({ of }) => ({
        mixed: of(0.06),
        faulty: of(0.11),
        low: of(0.08),
        high: of(0.03),
        normal: of(0.72),
      })),
    }
  }),

  /** Readings lie evenly between 0 and 60 mg/L. */
  '/gateway/vrek/uploadUnitFileLog/getStatNhFlow': takes.get(({ params }): NhFlowStat => {
    const [least = 0, most = 0] = [params.minNh, params.maxNh].map((bound) => Math.min(60, Math.max(0, Number(bound))))
    // Even readings make the share of the work equal to the share of the range: bounds of 15 and
    // 45 keep 30 / 60, half of it.
    const done = (all(regionsOf(params), (region) => region.done) * (most - least)) / 60
    const found = Object.entries(kinds).map(([kind, sizes]) => [kind, wells(done, sizes)])
    return { ...Object.fromEntries(found), 单元个数: Math.round(done * 0.9) }
  }),
}
