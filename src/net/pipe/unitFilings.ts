import deployment from '@settings'
import { change, getToken, type RequestOptions } from '../requestLayer'
import { by, service, type Id, type Page, type Paged } from '../serviceTable'

type Persons = 'ownerUser' | 'ownerPhone' | `${'manager' | 'maintainer' | 'monitor'}${'' | 'Phone'}`
type Particulars = 'unitName' | 'unitType' | 'district' | 'road' | 'address' | 'linkman' | 'phone' | 'remark'
type Numbers = 'preUnitCode' | 'backUpCode' | 'unitNo'
/** `defalut…` is the area's leader, misspelt by the server. */
type Handlers = 'handler' | 'handlerName' | 'defalutLoginName' | 'defalutUserName' | 'pzName' | 'pzPhone'
type Others = 'auditOpinion' | 'leaderOpinion' | 'unitRltMark' | 'wkt' | 'companyName' | 'districtName' | 'createDate'

/** What a drainage unit has filed about itself. */
export type UnitFilingRecord = {
  id: Id
  applyNo: string
  /** "2" filed, "4" accepted, "6" recognised, "-2" refused; "3", "5" and "-1" propose the next of these. */
  auditStatus: Id
  /** "CAD" or "GDB" */
  drawType?: string | null
  uploadUnitPdfList?: { id: string }[] | null
  /** Interim opinions. */
  tauditOpinionList?: { auditType: string; createDate: string; auditOpinion: string }[] | null
  /** "1" once the form of recognition is signed. */
  isRead?: Id | null
} & Partial<Record<Persons | Particulars | Numbers | Handlers | Others, string | null>> &
  Partial<Record<'x' | 'y' | 'wsLine' | 'ysLine' | 'unitArea', Id | null>>

/** A connection of a filing to the network. */
export type ConnectPointRecord = {
  applyNo: string
  sort: string
  layerName: string
  usid: string
  cuuid: string
  remark: string
}

/** What drainage units file about themselves, and its review. */
export const unitFilings = {
  ...service({
    getUnitLog: by.change<{ checkStatus: Id; searchDetail: string }, Partial<Paged<UnitFilingRecord>> | null>(
      'getUnitLog',
      {
        pageSize: 100,
        pageNumber: 1,
      },
    ),
    getUploadUnitFileLogDetailById: by.change<{ id: Id }, UnitFilingRecord | null>(),
    submitUnitDetail: by.postJsonForData<Omit<UnitFilingRecord, 'uploadUnitPdfList' | 'tauditOpinionList'>>(),
    verifyUnit: by.postJsonForData<{ id: Id; state: Id; message: string }>(),
    saveAuditOption: by.postJsonForData<{ uploadUnitId: Id; auditOpinion: string; auditType: Id }>(),
    saveIsRead: by.postJsonForData<{ id: Id; isRead: Id }>(),
    /** A list of {`loginName`, `userName`, `id`} as JSON text. */
    batchAssignCase: by.postJsonForData<{ reportStr: string }>(),
    getAssignList: by.change<
      { companyName: string; pqName: string },
      { userId: Id; userName: string; loginName: string }[]
    >(),
    saveConnectPointRecord: by.postJsonForData<ConnectPointRecord>(),
    getConnectPointRecord: by.postJsonForData<{ applyNo: string }, ConnectPointRecord[]>(),
  }),

  /** What the checks of a filing found. Their service has a token of its own. */
  async getErrorLogs(query: Page & { applyId: Id }, options?: RequestOptions) {
    const parameter = { ...query, token: deployment.filingChecksToken || getToken() }
    return (await change({ id: 'getErrorLogs', parameter, needToken: false }, options)).data
  },
}
