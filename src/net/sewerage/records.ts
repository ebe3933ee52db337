import type { Id } from '../serviceTable'

type Text = string | null

export interface HouseholdFile {
  id: string
  bizType?: string
  sourceFileName?: string
  fileExt?: string
}

/** A household as it is read: the fields that were sent, under their names in upper case. */
export type SewageUser = {
  CUUID: string
  OBJECTID: Id
  X: number
  Y: number
  lstUploadFileId?: HouseholdFile[] | null
  [field: Uppercase<string>]: unknown
} & Partial<Record<'NAME' | 'SEWAGETYPE' | 'SEWAGELEVEL' | 'REGULATIONSTATUS' | 'UNITNAME' | 'UNITCUUID', Text>> &
  Partial<Record<'DISTRICTLEAD' | 'DISTRICT' | 'STREET' | 'VILLAGE' | 'ADDRESS', Text>>

/** A household as it is sent, with names in lower case. */
export type SewageUserBody = Record<string, string | number>

/** `serialNumber` is part of a name; `ids` are object ids with commas between them. */
export type HouseholdFilters = Record<
  'sewagelevel' | 'sewagetype' | 'regulationstatus' | 'auditStatus' | 'serialNumber' | 'ids',
  string
>

/** A drainage unit at or near a point. */
export type NearbyUnit = { isInUnit?: Id } & Partial<
  Record<'name' | 'cuuid' | 'districtlead' | 'swjdistrict' | 'swjstreet' | 'swjaddress', Text>
>

/** One hook-up of a household to a well. */
export interface SewageUserWellRlt {
  wellLayer: string
  wellCuuid: string
  /** The well's subtype. */
  wellSort: string
  x: Id
  y: Id
  sewageCuuid?: string
  unitCuuid?: string
  /** Only a stored hook-up has one. */
  objectId?: Id
}

/** Problems of a household and of the road, the states of a report, and those of a household's supervision. */
export type ProblemDict = Record<
  'problemTypePsh' | 'problemTypeOther' | 'auditStatus' | 'reportStatus',
  { value: string; text: string }[]
>

export type ProblemReportBody = Record<'id' | 'reportX' | 'reportY' | 'auditStatus', Id> &
  Record<'sewageCuuid' | 'reportLocation' | 'isVillages' | 'description' | 'rectificationAdvice', string> & {
    /** Codes, and ids of photos, with commas between them. */
    problemType: string
    suProblemImg: string
  }

/** A problem that somebody has found at a household. `auditResult` is "0" when the last audit failed. */
export type SuProblemReport = { id: Id } & {
  [F in Exclude<keyof ProblemReportBody, 'id'>]?: ProblemReportBody[F] | null
} & Partial<
    Record<'auditResult' | 'reportPersonId' | 'canAudit' | 'canDelete', Id | null> &
      Record<'reportPerson' | 'reportPersonPhone' | 'reportTime' | 'reformCorrect' | 'reCheckDetail', Text> &
      Record<'reformPerson' | 'reformPersonTel' | 'reformTime' | 'reformDescribe', Text> &
      Record<'lstProblemImg' | 'lstReformImg' | 'lstRecheckImg', HouseholdFile[] | null>
  >
