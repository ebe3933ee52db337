/*
 * Declares the requests about drainage units, their regulation records and the applications near
 * them, each typed by what it sends and what it gets back. Reading goes by `sendGet`, and those
 * answers may be null, so callers must cope with that. Changes go by `sendPost`, except that a
 * whole record is saved as a JSON body. Two further functions turn a file's id into an address for
 * showing or downloading it.
 */
import type { GridPoint } from '@/net/pipeTypes'
import { getPath, getVrekPicUrl } from '@/net/requestLayer'
import { by, service, type Id, type Page, type Paged } from '@/net/serviceTable'
import type {
  DrainageUnit,
  NearbyApplication,
  RecordBody,
  RegulationProblem,
  UnitDict,
  UnitPersons,
  UnitRegulationRecord,
  UnitTrace,
  UnitWells,
} from './records'

/**
 * The filters are required, so a caller has to state each of them; just the two narrowing ids at
 * the end may be left out.
 */
export interface UnitQuery extends Page {
  /**
   * Blank x and y are what `known` of `useOwnPlace` answers without a position, so the list can be
   * asked for even then.
   */
  x: number | ''
  y: number | ''
  year: string
  auditStatus: string
  standardStatus: string
  regulationStstus: string
  /** Several terms are joined by commas. */
  keyword: string
  /** "1" nearest first, "2" largest first. */
  sort: string
  needRegulationTimes: string
  unitLevelType: string
  /** Only these units, joined by commas. */
  unitCuuid?: string
  /** Only the unit of this record. */
  regulationCuuid?: string
}

/**
 * Requests about a unit add their own fields to this key: a new mark is sent as `unitCuuid` and
 * `mark`.
 */
type OfUnit = { unitCuuid: string }

/**
 * Mind which key a record goes by: its problems are read by `regulationCuuid`, while the audit
 * takes `regulationId` and the deletion `id`.
 */
export const unitRegulationService = {
  ...service({
    getUnitRegulationList: by.sendGet<UnitQuery, Partial<Paged<DrainageUnit>> | null>(),
    getBlockInfoByXY: by.sendGet<GridPoint & { pointBufferDistance: number }, { blockName?: string } | null>(),
    getUnitDirectionByCuuid: by.sendGet<OfUnit, UnitTrace | null>(),
    getUnitWellRlt: by.sendGet<OfUnit, UnitWells | null>(),
    getUnitRegulatoryDict: by.sendGet<void, UnitDict | null>(),

    /** A unit's records, the newest first. */
    getUnitReDtailsList: by.sendGet<OfUnit, UnitRegulationRecord[] | null>(),
    getProblemByRegulationCuuid: by.sendGet<{ regulationCuuid: string }, RegulationProblem[] | null>(),
    getFileList: by.sendGet<{ bizId: Id; bizType: string }, { id: string }[] | null>('getUploadFilesByBizId_vrek'),
    saveUnitRegulation: by.postJsonBody<RecordBody, UnitRegulationRecord | null>(),
    saveRegulationAudit: by.sendPost<{ regulationId: Id; auditResult: 0 | 1; auditRemark: string }>(),
    deleteRegulation: by.sendPost<{ id: Id }>(),

    editAeRltPerson: by.sendPost<OfUnit & UnitPersons & { aeUsid: string; standardStatus: string }>(),
    editUnitRegulationUnitMark: by.sendPost<OfUnit & { mark: string }>(),
    editUnitAliasName: by.sendPost<OfUnit & { unitAliasName: string }>(),
    editUnitNotManageTag: by.sendPost<OfUnit & { notManageTag: string }>(),

    getNearByApplicationByXY: by.sendGet<GridPoint, NearbyApplication[] | null>(),
    connectUnitToApplication: by.sendPost<OfUnit & { applyNo: string }>(),
    cancelRelateUnit: by.sendPost<OfUnit & { applyNo: string }>(),
  }),

  /** The address holds the session's token: it must be neither logged nor stored. */
  getFileUrl: (id: string) => getVrekPicUrl(id),
  // The file name travels as a parameter beside the id, so unlike `getFileUrl` this needs both.
  getDownloadUrl: (id: string, fileName: string) =>
    getPath({ id: 'downloadFileByIdReName', parameter: { id, fileName } }),
}
