import type { Household } from '../../src/net/sewerageService'
import { units } from './units'

const types = ['餐饮类', '居民类', '综合商业类', '洗涤类', '医疗类', '汽修机洗类', '农贸市场类', '其他类']

/** In each drainage unit a dozen, the shops close together along the street. */
export const households: (Household & { unitCuuid: string; name: string })[] = units.flatMap(
  ({ cuuid: unitCuuid, name, ring }, unit) =>
    Array.from({ length: 12 }, (_, at) => {
      const [west = 0, south = 0] = ring[0]!
      const place = at < 7 ? { x: west + 6 + at * 3, y: south + 5 } : { x: west + 8 + (at - 7) * 11, y: south + 45 }
      const objectId = unit * 100 + at + 1
      return {
        cuuid: `PSH${objectId}`,
        objectId,
        name: `${name}${at + 1}号`,
        unitCuuid,
        ...place,
        sewageLevel: at % 4 ? '二级排水户' : '一级排水户',
        sewageType: types[(at + unit) % types.length]!,
      }
    }),
)
