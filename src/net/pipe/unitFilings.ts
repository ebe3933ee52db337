import deployment from '@settings'
import { change, getToken, type RequestOptions } from '../requestLayer'
import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'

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
    getUnitLog: by.change<{ checkStatus: Id; searchDetail: string }, Paged<unknown>>('getUnitLog', {
      pageSize: 100,
      pageNumber: 1,
    }),
    getUploadUnitFileLogDetailById: by.change<{ id: Id }>(),
    submitUnitDetail: by.postJsonForData<Unsettled>(),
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
