import type { PipeRecordQuery } from './cleanOrderService'
import type { PickedLine, RangeQuery } from './pipeTypes'
import { getPath, postJson, type RequestOptions } from './requestLayer'
import { by, service, type Id, type Paged } from './serviceTable'

/** Where a stretch of pipes lies. */
export interface RiskArea {
  districtName: string
  department: string
  departmentId: Id
  area: string
  sewageSystem: string
}

/** Pipes under which the ground may sink. */
export interface EarthRiskOrder extends RiskArea {
  id: Id
  reportCode: string
  reportPerson: string
  reportPersonId: Id
  operatePersonId: Id
  /** "YYYY-MM-DD HH:mm" */
  reportTime: string
  roadStart: string
  roadEnd: string
  /** 1 middle, 2 high. */
  riskLevel: 1 | 2
  /** The reason, a value of the dictionary "sunkenDivisionWay". */
  divisionWay: string
  /** 0 examined, 1 open, 2 dispatched. */
  status: 0 | 1 | 2
  developWay: '外委' | '自营（二维）' | '自营（三维）'
  remark: string
  /** Metres. */
  lineLength: number
}

/** The back end adds the rest. `riskLineList` is a list of `PickedLine` as JSON text. */
export type EarthRiskForm = Omit<
  EarthRiskOrder,
  'id' | 'reportCode' | 'reportPerson' | 'reportPersonId' | 'operatePersonId' | 'reportTime' | 'lineLength'
> & { id?: Id; riskLineList: string }

export type EarthRiskQuery = PipeRecordQuery & { riskLevel: '1' | '2' | '' }

/** Risks of sinking ground. */
export const earthRiskService = {
  ...service({
    getOrderList: by.postJson<EarthRiskQuery, Paged<EarthRiskOrder> | undefined>('getEarthRiskOrderList'),
    queryFacility: by.postJson<RangeQuery, (RiskArea & { lines: PickedLine[] }) | undefined>(
      'getEarthRiskFacilityList',
    ),
    saveOrder: by.postJson<EarthRiskForm, Pick<EarthRiskOrder, 'id' | 'reportCode' | 'status'>>('saveEarthRiskOrder'),
    /** `groupDirt` is the dictionary's name. */
    getCommonsDict: by.sendPost<{ groupDirt: string }, { text: string; value: string }[]>(),
  }),
  deleteOrderById: (id: Id, options?: RequestOptions) =>
    postJson(getPath('deleteEarthRiskOrderById'), { ids: id }, options),
  getLinePointById: (id: Id, options?: RequestOptions) =>
    postJson<{ lines: PickedLine[] } | undefined>(getPath('getEarthRiskOrderFacility'), { id }, options),
}
