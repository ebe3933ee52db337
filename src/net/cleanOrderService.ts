import type { PickedLine, PickedPoint, RangeQuery } from './pipeTypes'
import { getPath, postJson, type RequestOptions } from './requestLayer'
import { by, service, type Id, type Page, type Paged } from './serviceTable'

/** Pipes or wells that were washed, and how they were found. Times as "YYYY-MM-DD HH:mm". */
export interface PipeWashRecord {
  id?: Id
  workOrderNo?: string
  teamInfo: string
  operatePerson: string
  operatePersonId: Id
  operateTime: string
  districtName: string
  region: string
  unitName: string
  workAddress: string
  operationSituation: 'normal' | 'abnormal' | ''
  remark: string

  // Filled when something was abnormal
  reformStatus: 'complete' | 'incomplete' | ''
  reformMeasures: string
  facilityType: 'line' | 'point' | ''
  abnormalLevel: '1' | '2' | '3' | '4' | ''
  /** Each a list of texts, sent as JSON text. */
  structAnomaly: string
  functionAnomaly: string
  wellAnomaly: string

  workBefore: string
  workAfter: string
  /** File ids, separated by commas. */
  workBeforeImg: string
  workAfterImg: string

  /** Lists of `PickedLine` and `PickedPoint`, sent as JSON text. */
  lines?: string
  points?: string
  /** "edited" while new picks wait to be saved. */
  state?: string
}

/** Where washed facilities lie: district, range and slice. */
export type WashArea = Partial<Pick<PipeWashRecord, 'districtName' | 'region' | 'unitName'>>

/** Days as "YYYY-MM-DD"; `x` and `y` are where the user stands, empty when nobody knows. */
export type PipeRecordQuery = Page & {
  startTime: string
  endTime: string
  x: number | ''
  y: number | ''
  keyword?: string
}

/** Washing of pipes and wells. */
export const cleanOrderService = {
  ...service({
    getCleanOrderList: by.postJson<PipeRecordQuery, Paged<PipeWashRecord> | undefined>(),
    queryCleanFacility: by.postJson<
      RangeQuery,
      (WashArea & { lines: PickedLine[]; points: PickedPoint[] }) | undefined
    >(),
    saveCleanOrder: by.postJson<PipeWashRecord, { id: Id; workOrderNo: string }>(),
  }),
  deleteOrderById: (id: Id, options?: RequestOptions) => postJson(getPath('deleteOrderById'), { id }, options),
  getLinePointById: (orderId: Id, options?: RequestOptions) =>
    postJson<{ cleanLineList: PickedLine[]; cleanPointList: PickedPoint[] } | undefined>(
      getPath('getLinePointById'),
      { orderId },
      options,
    ),
}
