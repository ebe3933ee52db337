import { gridCoordService } from './gridCoordService'
import { getPath, getPicUrl, type Query, type RequestOptions, type ServiceKey, type ServiceReply } from './requestLayer'
import { send, type Judging } from './send'
import { by, service, type Id, type Paged, type Unsettled } from './serviceTable'

/** A facility whose name matches. */
export interface FacilityHit {
  type: string
  oid: Id
  wkt: string
  value1: string
  value2: string
  value3: string
  belong1: string
  regionText: string
}

export interface UnitHit {
  name: string
  aliasName: string
  /** The unit's outline, as WKT. */
  rings: string
}

async function search<T>(id: ServiceKey, parameter: Query, judging: Judging, options?: RequestOptions): Promise<T> {
  const { data: reply } = await send<ServiceReply<T>>({ url: getPath({ id, parameter }) }, options, judging)
  return reply.data as T
}

/** Code 200 does not mean that something was found. */
const strict: Judging = { succeeds: ({ success }) => Number(success) === 1 }
/** Here the end of the session is a refusal like any other. */
const loose: Judging = { expiry: 'nothing' }

/** What belongs to no single business area. */
export const commonService = {
  ...gridCoordService,
  ...service({
    /** Both encrypted. */
    modifyPassword: by.getResult<{ oldPassword: string; newPassword: string }>(),
    submitLog: by.getResult<Unsettled>(),
    noticeSave: by.getResult<Unsettled>(),
  }),

  getFuzzyNamesByFacility: (query: { fuzzyName: string }, options?: RequestOptions) =>
    search<Partial<Paged<FacilityHit>>>('getFuzzyNames', query, loose, options),
  getUnitByKeyword: (query: { keyword: string }, options?: RequestOptions) =>
    search<UnitHit[] | undefined>('getUnitByKeyword', query, loose, options),

  getFuzzyNames: (fuzzyName: string, options?: RequestOptions) =>
    search('getFuzzyNames', { fuzzyName }, strict, { timeout: 30_000, ...options }),
  positionByName2: ({ name, oid }: { name: string; oid: Id }, options?: RequestOptions) =>
    search('positionByName2', { name, oid }, strict, { timeout: 30_000, ...options }),

  getPicUrl,
}
