import { by, service } from '../serviceTable'

type Figure = number | string | null
export type FlatRecord = Record<string, Figure | undefined>

/** `region` is a way of counting, or a company; `subRegions` have commas between them, and none means all. */
export type StatQuery = Record<'region' | 'subRegions' | 'startTime' | 'endTime', string>

/** Each list holds one record for each column of its table. */
export type RegulationAuditStat = Partial<
  Record<'totalUnit' | 'totalVerify' | `totalAudit${'Company' | 'Operation'}${'' | 'Well'}`, Figure> &
    Record<'statUnitRegulation' | 'statAuditMonitor' | 'statAuditOperation', FlatRecord[] | null>
>

export interface UnitRegulatoryStat {
  /** `rate` is a fraction. */
  regulatory?: Partial<Record<'rate' | 'targetCount' | 'unitCount' | 'wellCount', Figure>> | null
  /** Weighted ammonia nitrogen of sewage and of combined wells, in mg/L. */
  regulatoryWellNH?: Partial<Record<'ws' | 'hs', Figure>> | null
  /** One record for each region. */
  statVerifyUnit?: FlatRecord[] | null
  statRegulatory?: FlatRecord[] | null
  /** One record for each kind of well: its "分类", and its figures under the name of each region. */
  statRegulatoryWellFlow?: Record<string, FlatRecord | string | null>[] | null
}

export type NhFlowStat = Partial<Record<'雨水' | '污水' | '雨污合流', FlatRecord | null>> & { 单元个数?: Figure }

export type ApplyCount = 'applyNum' | 'backupNum' | 'scheduleNum' | 'isReadNum' | 'failedNum'
export type FailureReason = 'dataNoPass' | 'dataDiscord' | 'dataLack' | 'dataMixed' | 'dataDisables'
/** `drawType` "gdb" is GIS data. */
export type ApplyUnitStat = { statArea: string | null; drawType: string } & Partial<Record<ApplyCount, Figure>>
export type AuFailedStat = { drawType: string } & Partial<Record<FailureReason, Figure>>

export interface UnitAnalyzeStat {
  applyUnitStatList?: ApplyUnitStat[] | null
  auFailedStatList?: AuFailedStat[] | null
}

/** How the supervision and the filing of drainage units get on. */
export const unitFigures = service({
  statRegulationAudit: by.getJson<StatQuery, RegulationAuditStat | null>(),
  getStatUnitRegulatory: by.getJson<StatQuery, UnitRegulatoryStat | null>(),
  getStatNhFlow: by.getJson<StatQuery & { minNh: string; maxNh: string }, NhFlowStat | null>(),
  /** `statType` "1" counts by district, "2" by company, "3" by street. */
  unitAnalyze: by.getJson<{ statType?: string; region?: string }, UnitAnalyzeStat | null>(),
})
