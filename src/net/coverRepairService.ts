import deployment from '@settings'
import type { CoverCodeInfo, StoredReceiveRecord, WellReceiveRecord } from './coverRepair/coverRecords'
import type {
  CoverOption,
  CoverRepairCluster,
  CoverRepairDict,
  CoverRepairDraft,
  CoverRepairListQuery,
  CoverRepairOrder,
  CoverWellArea,
  CoverWellPoint,
  ProcessingOpinion,
} from './coverRepair/orderRecords'
import { getVrekPicUrl, sendPostJSON, type RequestOptions } from './requestLayer'
import { by, service, type Id, type Page, type Paged, type Unsettled } from './serviceTable'

export type * from './coverRepair/coverRecords'
export type * from './coverRepair/orderRecords'

type Point = { x: number; y: number }

/** Starts the repair, or asks for another processing opinion; photo ids are separated by commas. */
type Disposal =
  | { id: Id; action: 1 }
  | { id: Id; action: 2; changeData: ProcessingOpinion & { addFileIds?: string; delFileIds?: string } }

/** The construction photos, or the acceptance with its own. Photo ids are separated by commas. */
type Acceptance = { id: Id; lstUploadId: string; checkPass?: '是' | '否'; notPassReason?: string; qrCodeId?: string }

/** Repair of manhole covers: its orders, and the covers that the company supplies itself. */
export const coverRepairService = {
  ...service({
    // Wells

    /** Within so many metres of a point. */
    getWellInfoByXY: by.sendGet<Point & { bufferDistance: number; connip: 'chart' }, CoverWellPoint[] | undefined>(),
    getWellAreaByXY: by.sendGet<Point, CoverWellArea>(),

    // Orders

    getCoverRepairList: by.sendGet<
      CoverRepairListQuery,
      // The branches and states that occur under the filters, separated by commas.
      Paged<CoverRepairOrder> & { selDistinct?: { company: string; status: string } }
    >(),
    getAppCoverRepairListStat: by.sendGet<
      { belongProject: string },
      { pendingOrder: number; processedOrder: number; allOrder: number; emergencyOrder: number; planOrder: number }
    >(),
    getCoverRepairByWell: by.sendGet<{ wellCuuid: string }, CoverRepairOrder[] | undefined>(),
    /** The order before this one for the same well. */
    getWellLastTimeReport: by.sendGet<
      { id: Id },
      Pick<CoverRepairOrder, 'id' | 'repairTime' | 'statusStr'> | undefined
    >(),
    /** Orders in an extent (a polygon as WKT), gathered by distance. */
    getCoverRepairAggregation: by.sendPost<
      { webExtent: string; clusterRatio: number; clusterMinCount: number },
      { aggregationList: CoverRepairCluster[] }
    >(),
    /** Saves (2) or submits (4); file ids are separated by commas. */
    saveCoverRepair: by.sendPost<CoverRepairDraft & { status: 2 | 4; lstFileUpload: string }, CoverRepairOrder>(),
    saveCoverRepairOrderAudit: by.sendPost<{ id: Id; auditResult: 0 | 1; auditRemark: string }>(),
    /** Whom orders can be handed to, and the handing over. Order ids are separated by commas. */
    getDispatchUserList: by.sendGet<{ id: string }, { id: Id; name: string }[]>(),
    dispatchUser: by.sendGet<{ ids: string; userId: Id }>(),
    /** For orders of outside crews; `zyDisposeOrder` is for all others. */
    wwzzDisposeOrder: by.sendPost<Disposal>(),
    zyDisposeOrder: by.sendPost<Disposal>(),
    saveCoverRepairAcceptance: by.sendPost<Acceptance>(),

    // Dictionaries

    getCoverRepairDict: by.sendGet<void, CoverRepairDict>(),
    getCoverRepairDictByProject: by.sendGet<{ belongProject: string }, Pick<CoverRepairDict, 'dictList'>>(),
    getCommonsDict: by.sendGet<{ groupDirt: string }, CoverOption[]>(),
    getBatchNoList: by.sendGet<void, string[]>(),
    getUseLimitList: by.sendGet<Unsettled>(),

    // Covers of the company's own

    coverInfofindByQrCodeId: by.sendGet<Unsettled>(),
    saveOrUpdateCodeInfo: by.sendPostJSON<CoverCodeInfo>(),
    /** By the order's id, as a number. */
    getCodeInfoByCoverRepairId: by.sendPostJSON<number, CoverCodeInfo[] | undefined>(),
    /** By the serial in the cover's QR code. */
    getCodeInfoBycodeNo: by.sendPostJSON<string, { coverRepairResultList: CoverRepairOrder[] } | undefined>(),
    getReceiveUserOrg: by.sendPost<void, string[]>(),
    getAllbatchCode: by.sendPost<void, string[]>(),
    saveOrUpdateReceiveRecord: by.sendPostJSON<WellReceiveRecord>(),
    /** An empty `logstate` asks for all. */
    getWellReceiveRecordList: by.sendPostJSON<
      Page & { keyword: string; logstate: string },
      Paged<StoredReceiveRecord>
    >(),
    getWellReceiveRecordStat: by.sendPostJSON<{ keyword: string }, { logstate: string; count: number }[]>(),
  }),

  /** Address of a stored picture. */
  getImgUrl: getVrekPicUrl,

  /** Asks an outside service, which has a token of its own and must not see the session's. */
  wellCodeCheck: <T = unknown>(body: unknown, options?: RequestOptions) =>
    sendPostJSON<T>({ id: 'wellCodeCheck', needToken: false }, body, {
      ...options,
      headers: { ...options?.headers, Token: deployment.wellCodeToken },
    }),
}
