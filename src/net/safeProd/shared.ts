import type { Query } from '../serviceUrl'

/** The back end gives some ids and codes as numbers, others as texts. */
export type Id = number | string

export type Page = { pageNumber: number; pageSize: number }
export interface Paged<T> {
  records: T[]
  totalPage: number
}

/** An entry of a dictionary, as pickers show it. */
export interface DictOption {
  text: string
  value: Id
}

/** The people of an organisation unit, as pickers show them. */
export interface UserGroup {
  text: string
  option: { userName: string; userId: Id }[]
}

/**
 * What people declare, check in at and report hazards on. Projects: 1 管网维修, 2 泵站清淤, 3 设备维修改造,
 * 4 其它. Operations: 5 泵站运营, 6 闸站运营, 7 管网巡查, 8 管网清淤.
 */
export type DeclareChildType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** Its class: 1 project, 2 pump station, 3 gate station, 4 pipe-maintenance team. */
export type InfoType = 1 | 2 | 3 | 4

/** For operations that no screen uses yet, so that nobody knows what they take. */
export type Unsettled = Query | void
