import { by, service, type Id } from './serviceTable'

type LogPage = { pageNo: number; pageSize: number }

export interface ReceiveLogEntry {
  /** Begins with the day, "YYYY-MM-DD". */
  receiveTime: string
  /** Metres. */
  length: Id
  /** The line's number. Misspelt by the server. */
  objcectId: Id
}

/** One edit of the working chart. */
export type PipeChangeLog = {
  /** "新增", "删除", "修改" */
  operate: string
  operater: string
  operateTime: string
  remark: string
  wkt: string
}

/** Metres of pipe that were edited in the last day, week and month. */
type EditedLengths = Record<'length1d' | 'length7d' | 'length30d', number>
export type RankedEditor = EditedLengths & { name: string; loginName: string }
type Rankings = Record<'oneDay' | 'sevenDay' | 'thirtyDay', RankedEditor[]>

export interface HandledLengthStatistics {
  /** Persons. */
  partOne: Rankings
  /** Units. */
  partTwo: Rankings & Record<'sumLength1d' | 'sumLength7d' | 'sumLength30d', number>
  loginUser: EditedLengths &
    Record<'competition1d' | 'competition7d' | 'competition30d', number> & { name: string; date: string }
}

/** The logs of pipe receptions and of edits to the working chart. */
export const receiveLogService = service({
  /** Between two times ("YYYY-MM-DD HH:mm:ss"), in the order of reception. */
  getReceiveLog: by.get<
    LogPage & { startDate: string; endDate: string },
    { details?: ReceiveLogEntry[] } | undefined
  >(),
  /** `time` is a day. `length` is the metres of pipe that all its edits are about. */
  getWorkLog: by.get<
    LogPage & { time: string },
    { details?: PipeChangeLog[]; totalElements?: number; length?: number } | undefined
  >(),
  getChartStaticsList: by.get<void, HandledLengthStatistics | undefined>(),
  /** Approves all edits of a day. */
  checkChartLog: by.change<{ time: string }>(),
})
