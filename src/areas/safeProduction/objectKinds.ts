import type { DeclareChildType, InfoType } from '@/net/safeProdService'

export interface ObjectKind {
  kind: DeclareChildType
  name: string
  /** 1 construction projects, 2 operations. */
  declareType: 1 | 2
  infoType: InfoType
}

export const declareTypes = [
  { declareType: 1, name: '施工项目' },
  { declareType: 2, name: '生产运营' },
] as const

/** What people declare, check in at and report hazards on. */
export const objectKinds: ObjectKind[] = [
  { kind: 1, name: '管网维修', declareType: 1, infoType: 1 },
  { kind: 2, name: '泵站清淤', declareType: 1, infoType: 1 },
  { kind: 3, name: '设备维修改造', declareType: 1, infoType: 1 },
  { kind: 4, name: '其它', declareType: 1, infoType: 1 },
  { kind: 5, name: '泵站运营', declareType: 2, infoType: 2 },
  { kind: 6, name: '闸站运营', declareType: 2, infoType: 3 },
  { kind: 7, name: '管网巡查', declareType: 2, infoType: 4 },
  { kind: 8, name: '管网清淤', declareType: 2, infoType: 4 },
]

export const infoTypeOf = (kind: DeclareChildType) => objectKinds[kind - 1]!.infoType
export const declareTypeOf = (kind: DeclareChildType) => objectKinds[kind - 1]!.declareType

/** How far a project has come, by its `currentStatus`. */
export const projectStates = ['未实施', '开工中', '已完工', '暂时停工']
