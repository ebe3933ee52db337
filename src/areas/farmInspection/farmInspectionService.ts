import type { GridPoint, PipeFeatureGroup } from '@/net/pipeTypes'
import { by, service, type Id, type Page, type Paged } from '@/net/serviceTable'
import type {
  DictEntry,
  DistrictDict,
  FarmCounts,
  FarmDict,
  FarmInspectionRecord,
  FarmProblemDetail,
  FarmProblemOrder,
  FarmUser,
  HandlerGroups,
} from './types'

/** A record as flat fields, whose names are dotted paths into it. */
export type DottedRecord = Record<string, string | number | boolean>

type Texts<K extends string> = Record<K, string>
type OnOrder<T> = T & { workOrderId: Id }
type Handling = OnOrder<
  Texts<'handleUserName' | 'handleUserId' | 'handleUnit' | 'handleDescription' | 'handlePic'> & {
    noDispatchAndHandle: boolean
  }
>

const orderList = by.sendGet<
  Page & Texts<'townStreet' | 'village' | 'facilityType' | 'problemCategory'>,
  Paged<FarmProblemOrder>
>()
const recordList = by.sendGet<Page, Paged<FarmInspectionRecord>>()

export const farmInspectionService = service({
  nwxjDictFindDict: by.sendGet<void, FarmDict>(),
  findAllDisAndTownStreetAndVillageDict: by.sendGet<void, DistrictDict>(),
  findUserInfoByToken: by.sendGet<void, FarmUser & { reportPermission?: boolean }>(),
  /** To whom this user may pass a problem. */
  authorityFindNext: by.sendGet<void, HandlerGroups | null>(),
  /** The facility types, each with its problem types as children. */
  nwxjGetProblemType: by.sendGet<void, DictEntry[]>(),
  nwxjGetUnitLevel: by.sendGet<void, { 单位等级?: string } | null>(),
  nwappCount: by.sendGet<void, FarmCounts | null>(),

  /** Farm facilities alone, so that it may reach far. */
  farmQueryFeatureByPoint: by.sendGet<GridPoint & { bufferDistance: number }, PipeFeatureGroup[] | null>(),
  farmInspectionGetVillageByXY: by.sendGet<
    GridPoint,
    Partial<Texts<'countryRegionName' | 'town' | 'villageName'>> | null
  >(),
  /** Whether the facility has an order that is not finished. */
  nwxjCheckFacilityStatus: by.sendGet<{ facilityUsid: string }, boolean>(),

  inspectionRecordReport: by.sendPost<DottedRecord>(),
  patrolRecordList: recordList,
  getAllPatrolRecord: recordList,

  problemImportAndHandle: by.sendPost<DottedRecord>(),
  problemImportAndDispatch: by.sendPost<DottedRecord>(),
  /** Names no next handler: any dispatcher may take it. */
  problemCheckImport: by.sendPost<DottedRecord>(),

  nwmyReportList: orderList,
  nwtoBeReportList: orderList,
  nwmyProcessingList: orderList,
  nwmyEndList: orderList,
  getAllNwWorkOrder: orderList,
  problemInpectionDetail: by.sendGet<{ id: Id }, FarmProblemDetail | null>(),

  nwdispatch:
    by.sendPost<
      OnOrder<
        Texts<'dispatchUserId' | 'dispatchUser' | 'dispatchUserUnit'> &
          Texts<'nextHandleUserId' | 'nextHandleUserName' | 'nextHandleUnit' | 'handleSuggestion'>
      >
    >(),
  nwchargeBack:
    by.sendPost<
      OnOrder<Texts<'chargeBackUserId' | 'chargeBackUserName' | 'chargeBackReasons'> & { chargeBackPass: true }>
    >(),
  nwxjProblemCheck:
    by.sendPost<OnOrder<Texts<'checkUserId' | 'checkUserName' | 'checkComments'> & { checkPass: boolean }>>(),
  wnxjProblemHandle: by.sendPost<Handling>(),
  noDispatchAndHandle: by.sendPost<Handling>(),
})
