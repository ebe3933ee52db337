import type { Id } from '../serviceTable'

/** A cover of the company's own, fitted in a repair. */
export interface CoverCodeInfo {
  /** 0: not stored yet. */
  id: number
  coverrepairId: Id
  /** Serial in the cover's QR code. */
  codeNo: string
  productCompany: string
  batchNo: string
  wellNameAndSize: string
  useNum: number
  constructionCompany: string
  /** "YYYY-MM-DD HH:mm:ss" */
  installTime: string
  qualityResult: string
  /** Auxiliary material and how much of it; empty for none. */
  material: string
  otherUseNum: number
  /** The well in the city's grid. */
  x: number
  y: number
  createTime: string
  modificationTime: string
}

/** Covers of the company's own, handed to a construction unit. */
export interface WellReceiveRecord {
  /** 0: a new record. */
  id: number
  receiveCode: string
  productCompany: string
  /** "YYYY-MM-DD HH:mm:ss" */
  receiveDate: string
  receiveUserName: string
  receiveUserId: number
  /** How many models were received. A text once the user has typed it. */
  modelTypeSum: number | string
  createTime: string
  /** Saved, or submitted and so in stock. */
  logstate: '暂存' | '已入库' | ''
  remark: string
  receiveUnitName: string
  receiveAddress: string
  receiveUserOrg: string
  rltModelSum: string
  wellReceiveModelRltList: { id: number; modelType: string; modelSum: number | string; receiveId: number }[]

  // Files: signed receipts, other photos, signatures of the construction unit and of two who accepted

  uploadReceiveFileIds: Id[]
  otherUploadFileIds: Id[]
  constructionSignIds: Id[]
  firstPsReceiveIds: Id[]
  secondPsReceiveIds: Id[]
}

type FileLists = 'uploadReceiveFile' | 'otherUploadFile' | 'constructionSign' | 'firstPsReceive' | 'secondPsReceive'

/** As it comes back: with the files themselves in place of their ids. */
export type StoredReceiveRecord = Omit<WellReceiveRecord, `${FileLists}Ids`> & Record<FileLists, { id: Id }[]>
