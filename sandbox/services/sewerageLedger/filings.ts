/*
 * Counts unit filings by area and drawing type for the statistics page. Invented rows for earlier
 * years, worked out once at load, are joined with one row for each stored filing, read anew on
 * each request. The handler narrows the rows to a region, picks the field to group by, and sums
 * the counts by state.
 */
import type { ApplyUnitStat, UnitAnalyzeStat } from '../../../src/net/monitorStat/units'
import { branchAt, districts, subZones } from '../../city/places'
import { takes, type Handlers } from '../../handler'
import { filings } from '../unitList/filings'
import { someOf } from './baseFigures'

/**
 * One row stands for count filings that are alike in all the other fields, so sums must add up
 * count and not the number of rows.
 */
interface Counted {
  district: string
  company: string
  zone: string
  street: string
  drawType: string
  state: string
  isRead: boolean
  count: number
}

/**
 * Each district in districts needs an entry, since base looks it up without testing for a missing
 * one.
 */
const streets: Record<string, string[]> = {
  白云区: ['三元里街', '景泰街', '同德街', '黄石街'],
  荔湾区: ['沙面街', '华林街', '多宝街', '逢源街'],
  越秀区: ['北京街', '六榕街', '流花街', '东山街'],
  天河区: ['石牌街', '员村街', '冼村街', '林和街'],
  黄埔区: ['红山街', '鱼珠街', '大沙街', '文冲街'],
  海珠区: ['赤岗街', '新港街', '滨江街', '琶洲街'],
  番禺区: ['市桥街', '沙头街', '东环街', '桥南街'],
}

/** The filings of earlier years, of which only the numbers are known. */
const base = districts.flatMap(({ name: district, zone }) => {
  // The streets are dealt out to the district's zones in turn: with three zones the fourth street,
  // index 3, goes to the first zone again.
  const zones = subZones.filter((one) => one.district === district)
  return streets[district]!.flatMap((street, at) =>
    ['cad', 'gdb'].flatMap((drawType) =>
      Object.entries({ 6: 60, 4: 14, 2: 8, '-2': 10 }).map(([state, most]): Counted => ({
        ...{ district, company: `${zone}区分公司`, zone: zones[at % zones.length]!.name, street, drawType, state },
        isRead: state === '6',
        count: someOf(2, most, street, drawType, state),
      })),
    ),
  )
})

/**
 * A function, so that filings added or audited since the start are counted in their present state.
 */
const stored = () =>
  filings.value.map((filing): Counted => ({
    district: filing.district ?? '',
    company: branchAt(filing),
    zone: filing.districtName?.slice(2) ?? '',
    street: filing.road ?? '',
    drawType: filing.drawType === 'GDB' ? 'gdb' : 'cad',
    state: filing.auditStatus,
    isRead: filing.auditStatus === '6' && filing.isRead === '1',
    count: 1,
  }))

/**
 * Without states it sums all rows; with some it sums only the rows in one of them.
 */
const count = (those: Counted[], ...states: string[]) =>
  those.reduce((sum, one) => sum + (!states.length || states.includes(one.state) ? one.count : 0), 0)

export const filingFigures: Handlers = {
  '/gateway/vrek/applyUnitStat/getApplyUnitStatList': takes.get(({ params: { statType, region } }): UnitAnalyzeStat => {
    // The region may be a company or a district, and an empty one keeps everything.
    const inScope = [...base, ...stored()].filter(
      ({ company, district }) => !region || [company, district].includes(region),
    )
    // Type '3' groups by street. Type '2' groups by company, or by zone once a region is chosen.
    // Any other type groups by district.
    const level = statType === '3' ? 'street' : statType === '2' ? (region ? 'zone' : 'company') : 'district'
    const kinds = ['cad', 'gdb'].map((drawType) => ({
      drawType,
      those: inScope.filter((one) => one.drawType === drawType),
    }))
    // Areas are gathered for each drawing type by itself, so an area without cad filings has no
    // cad line rather than one of zeros.
    return {
      applyUnitStatList: kinds.flatMap(({ drawType, those }) =>
        [...new Set(those.map((one) => one[level]))].map((statArea): ApplyUnitStat => {
          const own = those.filter((one) => one[level] === statArea)
          return {
            statArea,
            drawType,
            applyNum: count(own),
            backupNum: count(own, '4', '5', '6'),
            scheduleNum: count(own, '2', '3', '-1'),
            isReadNum: count(own.filter(({ isRead }) => isRead)),
            failedNum: count(own, '-2'),
          }
        }),
      ),
      auFailedStatList: kinds.map(({ drawType, those }) => {
        // The five shares add up to 1, but each is rounded alone. Of 50 failed filings they give
        // 17, 13, 9, 5 and 6, which is 50 again; of 4 they give 1, 1, 1, 0 and 0.
        const part = (share: number) => Math.round(count(those, '-2') * share)
        const reasons = {
          dataDiscord: part(0.34),
          dataLack: part(0.26),
          dataMixed: part(0.18),
          dataDisables: part(0.1),
        }
        return { drawType, dataNoPass: part(0.12), ...reasons }
      }),
    }
  }),
}
