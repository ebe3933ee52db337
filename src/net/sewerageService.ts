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
  /** How many there are of each type. */
  sewageTypeStat: unknown
  recordDatas?: Household[]
}

export const sewerageService = service({
  sewageUserAggregation: by.postQuery<
    { webExtent: string; clusterRatio: number; clusterMinCount: number },
    { aggregationList?: HouseholdCluster[]; lstNotUnitSewageUser?: Household[] } | undefined
  >(),
})
