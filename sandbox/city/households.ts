import type { Household } from '../../src/net/sewerageService'
import { remember } from '../state'
import { addressAt, addressText } from './addresses'
import { lookup } from './network'
import type { Place } from './places'
import { connections, units } from './units'

export interface CityHousehold extends Household {
  /** Empty outside the units. */
  unitCuuid: string
  name: string
  /** All else that its form says, by the names under which it is sent. */
  fields: Record<string, string>
}

/** What a drainage unit tells a household at this place. */
export function placeOf(point: Place) {
  const { district, township } = addressAt(point) ?? {}
  return { districtlead: '邓国华', swjdistrict: district, swjstreet: township, swjaddress: addressText(point) }
}

const trades = [
  ['餐饮类', '茶餐厅'],
  ['居民类', '住宅楼'],
  ['综合商业类', '百货'],
  ['洗涤类', '洗衣店'],
  ['医疗类', '诊所'],
  ['汽修机洗类', '汽修厂'],
  ['农贸市场类', '菜市场'],
  ['其他类', '快递站'],
] as const

/** In each drainage unit a dozen, the shops close together along the street. */
const firstMorning = units.flatMap(({ cuuid: unitCuuid, name: unitname, ring }, unit) => {
  const [west = 0, south = 0] = ring[0]!
  const { districtlead, swjdistrict = '', swjstreet = '', swjaddress } = placeOf({ x: west + 20, y: south + 5 })
  return Array.from({ length: 12 }, (_, at): CityHousehold => {
    const place = at < 7 ? { x: west + 6 + at * 3, y: south + 5 } : { x: west + 8 + (at - 7) * 11, y: south + 45 }
    const objectId = unit * 100 + at + 1
    const [sewageType, shop] = trades[(at + unit) % trades.length]!
    const trap = { separationtankcont: '开启', separationtankmain: '是', separationtankrecord: '有' }
    return {
      cuuid: `PSH${objectId}`,
      objectId,
      name: `${unitname}${at + 1}号${shop}`,
      unitCuuid,
      ...place,
      sewageLevel: at % 4 ? '二级排水户' : '一级排水户',
      sewageType,
      fields: {
        ...{ unitname, districtlead, district: swjdistrict, street: swjstreet, address: swjaddress },
        ...{ housenumber: `${at + 1}号`, gscode: `SB${20_000 + objectId}`, usewaterbymonth: String(30 + at * 12) },
        ...{ separationtank: '无', grille: '无', desilter: '无', otherprepro: '无' },
        ...(sewageType === '餐饮类' && { separationtank: '有', ...trap }),
      },
    }
  })
})

/** A household that changes is replaced by another record. */
export const households = remember(() => [...firstMorning])

const sewageWells = new Map(
  connections.value.toReversed().flatMap(({ unit, well, cancelled }) => {
    const { sort, cuuid } = lookup().pointsCalled(well)[0]?.fields ?? {}
    return !cancelled && sort !== '雨水' && cuuid ? [[unit, cuuid] as const] : []
  }),
)

/** At first every household drains into the first sewage well of its unit. */
export const hookUps = remember(() =>
  firstMorning.flatMap(({ cuuid: sewageCuuid, unitCuuid, objectId }) => {
    const wellCuuid = sewageWells.get(unitCuuid)
    return wellCuuid ? [{ objectId: `GJ${objectId}`, sewageCuuid, wellCuuid }] : []
  }),
)
