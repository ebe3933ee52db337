import type { DeclareChildType } from '../../../src/net/safeProdService'
import type { Id } from '../../../src/net/serviceTable'
import { remember } from '../../state'

/** A project, station or team whose declaration has passed its audit. Hazards are reported on these. */
export interface DeclaredObject {
  id: Id
  name: string
  kind: DeclareChildType
  companyId: number
  /** The account that answers for it, and so has to rectify its hazards. */
  headId: string
}

const seeds: [name: string, kind: DeclareChildType, companyId: number][] = [
  ['临江大道排水管网改造工程', 1, 200],
  ['康王路雨污分流工程', 1, 200],
  ['黄埔大道污水管修复工程', 1, 300],
  ['工业大道塌陷管段抢修工程', 1, 400],
  ['东濠涌泵站前池清淤工程', 2, 200],
  ['猎德泵站格栅机更换工程', 3, 300],
  ['中区应急仓库修缮工程', 4, 200],
  ['东濠涌泵站', 5, 200],
  ['猎德泵站', 5, 300],
  ['沙基涌水闸', 6, 200],
  ['荔湾湖水闸', 6, 400],
  ['中区巡查一班', 7, 200],
  ['中区清疏一班', 8, 200],
  ['东区清疏二班', 8, 300],
]
const heads: Record<number, string> = { 200: '1502', 300: '1510', 400: '1512' }

export const declaredObjects = remember(() =>
  seeds.map(([name, kind, companyId], at): DeclaredObject => ({
    id: 101 + at,
    name,
    kind,
    companyId,
    headId: heads[companyId]!,
  })),
)

export const findDeclaredObject = (id: Id) => declaredObjects.value.find((object) => String(object.id) === String(id))
