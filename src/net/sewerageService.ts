import { by, service, type Id } from './serviceTable'

/** Somebody whose water runs into the network. */
export interface Household {
  cuuid: string
  objectId: Id
  x: number
  y: number
  /** "一级排水户", … */
  sewageLevel: string
  /** "餐饮类", … */
  sewageType: string
}

/** Households that stand so close together that the map shows them as one. */
export interface HouseholdCluster {
  countNum: number
  avgX: number
  avgY: number
  /** The drainage unit that they belong to. */
  unitCuuid: string
  /** The object ids of those of each type. */
  sewageTypeStat: Record<string, Id[]>
  /** Of the one household, where there is only one. */
  objectId?: Id
  recordDatas?: Household[]
}

/** What stands at a point of the map. */
export interface UnitsAtPoint {
  psdy?: {
    NAME?: string
    CUUID?: string
    /** The kind of unit. Present only when the point lies in one. */
    ADDFIELD5?: string
    /** The households at the point, and all of the unit. */
    findPsh?: { OBJECTID: Id }[]
    pshResult?: { OBJECTID: Id; SEWAGETYPE: string }[]
  }
  /** A well, with the units and households that are hooked up to it. */
  well?: { layer?: string; unitResult?: { CUUID: string }[]; pshResult?: { OBJECTID: Id }[] }
}

export const sewerageService = service({
  sewageUserFindMoreInfo: by.sendGet<{ x: number; y: number; buffer: number }, UnitsAtPoint | null>(),
  sewageUserAggregation: by.postQuery<
    { webExtent: string; clusterRatio: number; clusterMinCount: number },
    { aggregationList?: HouseholdCluster[]; lstNotUnitSewageUser?: Household[] } | undefined
  >(),
})
