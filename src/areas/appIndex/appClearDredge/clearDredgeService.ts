/*
 * Gathers the requests behind dredging orders: finding and paging them, drafting and dispatching,
 * recording progress, changing status, and reading facilities and logs. Each entry ties a way of
 * sending to the types of its parameters and its answer. Many answers are typed as possibly
 * undefined, so callers have to cope with an empty one. Stored photos take a separate path:
 * `getFileList` lists them by owner, and `photosOf` turns their ids into records for the photo
 * widgets.
 */
import type { Figure } from '@/components/figures'
import type { FileRecord } from '@/components/photos/storedFiles'
import { photoFileService, pictureUrl } from '@/net/photoFileService'
import { by, nullsOmitted, service, type Id, type Page, type Paged } from '@/net/serviceTable'
import type { ClearDredgeLedgerLog, ClearDredgeOrder, Facilities, Person, QsAreaEditLog, Quantities } from './records'

/**
 * Some requests name the order `reportId`, others `id` or `problemId`; the types keep a caller
 * from mixing up the keys.
 */
type OfOrder = { reportId: Id }
/**
 * Order fields that a request may carry, all optional. `statue` is left out, so a draft states its
 * `status` instead, and a change of status goes through `StatusChange`.
 */
type Fields = Partial<Omit<ClearDredgeOrder, 'statue'>>

/** `x` and `y` are where the user stands. It takes either `statue`, codes separated by commas, or `reportType`. */
export type OrderQuery = Page & { userId: Id; x: number | ''; y: number | ''; statue?: string; reportType?: string }

/** Without `lines` and `points` the order keeps its range, without `beforeDesilt` its photos. */
export type OrderDraft = Fields &
  Facilities & { status: '-1' | '-11'; qsPartionWkt: string; roadObjectId: ''; beforeDesilt?: string }

/**
 * The order fields are optional, but the order, the handler's id and the handler's name must be
 * given. The order goes under `problemId` here, not `id` as in `Progress`.
 */
export type Assignment = Fields & { problemId: Id; handId: Id; handlePerson: string }

/**
 * Quantities of the work with its state before and after. Both remarks are required, if only as
 * empty strings, while either photo field may be left out.
 */
export type Progress = Quantities & {
  id: Id
  befortRemark: string
  afterRemark: string
  beforeDesilt?: string
  afterDesilt?: string
}

/** A submit names the next status as text, an approval as a number. */
export type StatusChange = { id: Id; statue: number | string; auditResult: 0 | 1; remark: string }

/** The slice that holds some facilities, and what is planned for them. */
export interface Slice {
  /**
   * The only field that is sure to be there; the plan and its figures may be missing even when a
   * slice is found.
   */
  wkt: string
  district?: string
  zone?: string
  company?: string
  /**
   * `getLeaders` requires this id, so a slice without a plan cannot be used to ask for team
   * leaders.
   */
  mountPlanId?: Id
  planCode?: string
  planclLength?: Figure
  planclWellNum?: Figure
  planclCombNum?: Figure
}

/**
 * Requests and photo helpers share one object, so a helper named like a request would replace it,
 * being listed after the spread.
 */
export const clearDredgeService = {
  ...service({
    getOrderViewPageAction: nullsOmitted(
      by.sendGet<OrderQuery, (Partial<Paged<ClearDredgeOrder>> & { lstAllQsProblemId?: Id[] }) | undefined>(),
    ),
    /** Where there is no order, the answer has no `id`. */
    findQsProblemByXY: by.sendPostJSON<
      { x: number; y: number; bufferDistance: number; reportIds: Id[] },
      Partial<ClearDredgeOrder> | undefined
    >(),
    getAllQsHandler: by.sendGet<void, { handlerId: Id }[] | undefined>(),
    getQsInspectorList: by.sendGet<void, { userId: Id; userName: string }[] | undefined>(),
    getQsOptionalHandler: by.sendGet<void, { handlerList?: Person[]; handlerName?: string } | undefined>(),
    updateQsHandler: by.sendPost<{ handlerId: Id }>(),
    dispatchQsCheckOrder: by.sendPost<{ ids: string; userId: Id; userName: string }>(),

    getOrderDetailAction: nullsOmitted(by.sendGet<{ id: Id }, ClearDredgeOrder | undefined>()),
    getQsPartionRlt: by.sendGet<OfOrder, { wkt?: string; startName?: string; endName?: string } | undefined>(),
    createQsOrder: by.sendPostJSON<OrderDraft, { id?: Id } | undefined>(),
    getLeaders: by.sendGet<{ mountPlanId: Id; team: string }, { teamLeader?: Person[] } | undefined>(),
    qsProblemDispatch: by.sendPostJSON<Assignment>(),
    updateProcessAction: by.sendPost<{ id: Id }>(),
    saveOrderDetailAction: by.sendPostJSON<Progress>(),
    changOrderTypeAction: by.sendPostJSON<StatusChange>(),
    qsProblemRescind: by.sendPost<{ id: Id; status: '3' | '6'; remark: string }>(),

    qsProblemLineById: by.sendGet<OfOrder, Facilities | undefined>(),
    getQsWktByFacility: by.sendPostJSON<Facilities, Slice | undefined>(),
    queryMaintFacilityInfo: by.sendPost<
      { wkt: string; pointBufferDistance: number; wktType: 'polygon' },
      Facilities | undefined
    >(),
    getQsSdeLogByEditType: by.sendGet<OfOrder & { editType: '计划' }, Facilities | undefined>(),
    getQsAreaEdit: nullsOmitted(by.sendGet<OfOrder, QsAreaEditLog[] | undefined>()),
    saveQsAreaEdit: by.sendPostJSON<QsAreaEditLog>(),

    getAllQsLogAction: by.sendGet<{ id: Id }, ClearDredgeLedgerLog[] | undefined>(),
    getQsLogDetailAction: by.sendGet<{ id: Id }, ClearDredgeLedgerLog | undefined>(),
    saveLogAction: by.sendPostJSON<Omit<ClearDredgeLedgerLog, 'id'> & { reportid: Id; desiltDetailLog: string }>(),
  }),
  // The server named here has to match the one in `getImgUrl`, because `photosOf` builds addresses
  // from file ids alone, without knowing where they were listed.
  getFileList: (owner: { bizId: Id; bizType: string }) => photoFileService.listFiles({ server: 'vrek', ...owner }),
  getImgUrl: pictureUrl.vrek,
}

/** Stored files as the photo widgets take them. */
export const photosOf = (files?: { id: Id }[] | null): FileRecord[] =>
  (files ?? []).map(({ id }) => ({ id: String(id), url: clearDredgeService.getImgUrl(id), status: 'success' }))
