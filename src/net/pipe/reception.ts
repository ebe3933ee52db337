import type { RequestOptions } from '../requestLayer'
import { by, service, type Id, type Page, type Paged } from '../serviceTable'
import { chartFor, type Nearby } from './queries'

/** A line that can be taken into maintenance, or has been. */
export interface ReceptionLine {
  usid: string
  workId: string
  wkt: string
  /** The diameter. */
  ds: string
  /** Metres. */
  length: number
  /** 0: not yet. */
  isReceived: Id
  originalLayerName: string
  facilityType: string
  sort: string
}

export type ManageType = '市出资' | '区出资'

export interface ReceivedLine extends ReceptionLine {
  receiveTime: string
  /** Empty for a line that is on no chart. */
  manageType: ManageType | ''
}

export type FoundLines = { records?: ReceptionLine[]; message?: string; success?: boolean }

/** Metres that the user is to receive, and has received. */
export interface ReceptionStats {
  plannedReceiveLength: number
  /** Paid by the city, and by the district. */
  receivedLength: number
  receivedLength_district: number
  extraReceivedLength: number
  org1: string
  org2: string
}

const table = service({
  queryPipeLineByPoint: by.change<Nearby & { connip?: string }, FoundLines | undefined>(),
  queryPipeLineByWKT: by.change<{ wkt: string; connip?: string }, FoundLines | undefined>(),
  submitPipes: by.change<{ usid: string; manageType: string }>(),
  submitExtraPipeLine: by.change<Record<string, Id | undefined>>(),
  deletePipes: by.change<{ usid: string }>(),
  getReceptionStatsByUser: by.change<void, ReceptionStats | undefined>(),
  /** What the user has received, the latest first. */
  getPipeReceiveLogList: by.get<Page, Paged<ReceivedLine> | undefined>(),
})

const connip = () => chartFor({ gwyxt: 'chart' })

/** Pipes that the company takes into its maintenance. */
export const reception = {
  ...table,

  queryPipeLineByPoint: ({ x, y, bufferDistance }: Nearby, options?: RequestOptions) =>
    table.queryPipeLineByPoint({ x, y, bufferDistance, connip: connip() }, options),
  queryPipeLineByWKT: (wkt: string, options?: RequestOptions) =>
    table.queryPipeLineByWKT({ wkt, connip: connip() }, options),

  /** `confimLines` are numbers (`usid`) of lines. */
  submitPipes: (
    { confimLines, manageType }: { confimLines: string[]; manageType: ManageType },
    options?: RequestOptions,
  ) => table.submitPipes({ usid: JSON.stringify(confimLines), manageType }, options),

  /** A line that is on no chart: type 1 is a pipe, 2 a canal. */
  submitExtraPipeLine: (
    {
      type,
      rings,
      ...line
    }: Partial<Record<'usid' | 'ds' | 'startUsid' | 'endUsid', Id>> & {
      length: Id
      type: Id
      rings: unknown
    },
    options?: RequestOptions,
  ) => {
    const { length, usid, ds, startUsid, endUsid } = line
    const facilityType = Number(type) === 1 ? '管线' : '沟渠'
    const wkt = JSON.stringify(rings)
    return table.submitExtraPipeLine({ facilityType, length, usid, ds, startUsid, endUsid, wkt }, options)
  },
}
