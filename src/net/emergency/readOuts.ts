/*
 * Joins a table of typed requests and six builders of picture addresses into one object. Members
 * made with `getJson` are fulfilled with the reply's data or null, so callers check before use;
 * those made with `getResult` hand over the whole reply, which may be a refusal. The `startId` of
 * a warning from `getReserveStartList` is what the later searches about that warning ask for. In
 * the same way a weather list yields ids, and an id goes into the image member of its kind, which
 * returns an address instead of data.
 */
import { getPath, type ServiceKey } from '../requestLayer'
import { by, service, type Id } from '../serviceTable'
import type { ReportState } from './dutyRecords'

/** A site report as the server keeps it. Its photos stand under its `id`, as "problemreport". */
export interface StoredReport {
  id: Id
  reportTime: string
  state: ReportState
  /**
   * May arrive as text, so convert it before any arithmetic: "5" + 1 gives "51".
   */
  waterHeight?: number | string
  reason?: string
  handle?: string
  traff?: string
  roadName?: string
  remark?: string
}

/** Each of `msgInfos` is a date, a time and a message with blanks between them. */
interface History<Head> {
  /**
   * The part that differs between a point and a team; the two lists below have the same shape for
   * both.
   */
  pointInfo?: Head
  details?: StoredReport[]
  msgInfos?: string[]
}
type Texts<Name extends string> = Partial<Record<Name, string>>
/**
 * A missing count is undefined and not 0, so adding it up without a default gives NaN.
 */
type Counts<Name extends string> = Partial<Record<Name, number>>

/**
 * `unit` stands beside `pointInfo`, the other texts inside it: `info.unit`, but
 * `info.pointInfo?.district`.
 */
export type WaterPointDetailInfo = Texts<'unit'> &
  History<Texts<'taskName' | 'type' | 'district' | 'reportTeam' | 'handleTeam' | 'captain'>>
export type TeamDetailInfo = History<Texts<'teamName' | 'captain' | 'carName' | 'nowPosition' | 'company'>>

export interface WarningEvent {
  startId: Id
  info: string
  startTime: string
  /** Absent while it runs. */
  endTime?: string
}

export type PlanRecord = Texts<'msg' | 'issueDate' | 'changeType' | 'operater' | 'details'>
/** One alarm of a risk point. Its photos are those of the site report `reportId`. */
export type WaterlogRecord = Texts<'name' | 'unit' | 'district' | 'reserveTime' | 'reserveLevel' | 'waterStartTime'> &
  Texts<'waterHeight' | 'waterTime' | 'reason' | 'handle' | 'team1' | 'team2' | 'requestTime'> & { reportId?: Id }
export type PowerStatistics = Counts<'biaozhun' | 'xunfang' | 'daxing' | 'persons' | 'carCount' | 'equidCount'>
export type WaterOutInfo = Partial<Record<'isHandle' | 'notHandle', { name: string; pointId: Id }[]>>
/**
 * The template crosses three prefixes with three endings into nine optional counts, from `bzTotal`
 * to `dxDispose`.
 */
export type ReservePush = { id?: Id } & Texts<'powerInfo' | 'waterInfo'> &
  Counts<`${'bz' | 'xf' | 'dx'}${'Total' | 'InPlace' | 'Dispose'}`>
export type SafeInfo = Texts<'area' | 'time' | 'info'> & { noWater?: { name: string; imageId?: Id }[] }
/**
 * `submitId` alone is required, because `clickSafeInfoList` needs it to ask for the details.
 */
export type SubmitInfo = Texts<'submittedTime' | 'area' | 'reserveInfo'> & { submitId: Id }
export type ActualWeather = Texts<'state' | 'actualtime'> &
  Counts<'temperature' | 'humidity' | 'speed' | 'direction' | 'pressure'>
/**
 * The answer is a list of these, each with an optional list of its own:
 * `answer?.[0]?.records?.[0]`. The temperature is text here, but a number in `ActualWeather`.
 */
export type Forecast = { records?: Texts<'daytime' | 'state' | 'temperature'>[] }

type Days = { startDate: string; endDate: string }
/**
 * Its bounds are `startTime` and `endTime`, those of `Days` are `startDate` and `endDate`, so
 * neither can replace the other.
 */
type Span = { startId: Id; startTime: string; endTime: string; area: string }
type Stored = { id: Id }[]
/**
 * `Record` makes each filter a required string: a search must pass even those it does not use.
 */
type WaterlogSearch = Days & { startId: Id; times: number | string } & Record<
    'reserveLevel' | 'districts' | 'units' | 'waterTime' | 'levels' | 'name' | 'heighs' | 'handleTeam',
    string
  >

/** A new address at every call: the picture behind an id changes. */
const weatherImage = (id: ServiceKey) => (parameter: { id: Id }) => getPath({ id, parameter })

/** What is read about warnings, points, crews and the weather. */
export const readOuts = {
  ...service({
    getWaterPointAndProblemInfos: by.getJson<{ oid: Id; layerName: string }, WaterPointDetailInfo | null>(),
    clickToGetTurnOutInfos: by.getJson<{ turnOutId: Id }, TeamDetailInfo | null>(),
    getEmerUploadFilesByBizId: by.getJson<{ bizId: Id; bizType: string }, Stored | null>(),
    getFileList: by.getResult<{ bizId: Id; bizType: string }, Stored>(),

    getReserveStartList: by.getJson<{ date: string; reserveLevel: string; spot: string }, WarningEvent[] | null>(),
    thatTimeReserveList: by.getJson<void, PlanRecord[] | null>(),
    /** A list of reports for each point. */
    getWaterpointsList: by.getJson<WaterlogSearch, WaterlogRecord[][] | null>(),
    getPowerStatistics: by.getJson<Days & { startId: Id }, PowerStatistics | null>(),
    queryWaterOutInfo: by.getJson<Span, WaterOutInfo | null>(),
    searchReservePush: by.getJson<{ startId: Id }, ReservePush | null>(),
    getSubmitInfoList: by.getResult<
      Record<'area' | 'submitDate' | 'reserveInfo' | 'reserveDate' | 'type', string>,
      SubmitInfo[]
    >(),
    clickSafeInfoList: by.getResult<{ submitId: Id; area: string }, SafeInfo>(),
    querySafeInfoInfo: by.getResult<Span, SafeInfo>(),

    getActualWeatherInfos: by.getJson<{ district: string }, ActualWeather[] | null>(),
    getForecastWeatherInfos: by.getJson<{ district: string }, Forecast[] | null>(),
    getRadarInfos: by.getResult<Days, Stored>(),
    getCloudInfos: by.getResult<Days, Stored>(),
    getHumiditys: by.getResult<{ size: number }, Stored>(),
    getKIndexs: by.getResult<{ size: number }, Stored>(),
    getSIIndexs: by.getResult<{ size: number }, Stored>(),
    getTemperatures: by.getResult<{ size: number }, Stored>(),
  }),
  getRadarImageById: weatherImage('getRadarImageById'),
  getCloudImageById: weatherImage('getCloudImageById'),
  getHumidityImageById: weatherImage('getHumidityImageById'),
  getKIndexImageById: weatherImage('getKIndexImageById'),
  getSIIndexImageById: weatherImage('getSIIndexImageById'),
  getTemperatureImageById: weatherImage('getTemperatureImageById'),
}
