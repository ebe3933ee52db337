import type { TracedEnd, UnitTrace, WellGroup } from '../records'
import { allWells } from './wells'
import type { WorkingRecord } from './workingRecord'

export interface TraceEndPoint extends TracedEnd {
  warn: boolean
  warnType?: '断头点' | '孤立点'
}

export interface WellTrace {
  pointTraceNormal: TraceEndPoint[]
  pointTraceWarn: TraceEndPoint[]
  /** The abnormal ends that nobody has confirmed. They keep the record from being submitted. */
  pointTraceWarnNeedDeal: TraceEndPoint[]
}

/** By the number of the well. Empty until the unit has been traced. */
export type WellTraces = Map<string, WellTrace>

function isDeadEnd({ layerId, subtype }: TracedEnd, group: WellGroup) {
  if (layerId === '窨井') return subtype !== '拍门井'
  // Only rain may run into the open.
  if (layerId === '排放口（畅通）') return group !== 'ysWellRlt'
  return layerId === '管线点' || layerId === '雨水口'
}

/** Judges where each well's water ends. An end that is confirmed counts for every well that reaches it. */
export function generatorTrace(log: WorkingRecord, trace?: UnitTrace, hadDealWarnWell: string[] = []): WellTraces {
  const traces: WellTraces = new Map()
  if (!trace) return traces
  for (const { well, group } of allWells(log)) {
    const { usid, x, y, objectId, sort = '' } = well
    const analysis = trace.result?.analysis?.find((entry) => entry.usid === usid)
    const ends = (analysis?.mapAnalyzeResult?.endPoint ?? []).flatMap((end): TraceEndPoint[] => {
      if (!end?.layerId) return []
      return [isDeadEnd(end, group) ? { ...end, warn: true, warnType: '断头点' } : { ...end, warn: false }]
    })
    if (analysis && !ends.length)
      ends.push({ layerId: sort + log.profile.wellWord, x, y, usid, objectId, warn: true, warnType: '孤立点' })
    const abnormal = ends.filter(({ warn }) => warn)
    traces.set(usid, {
      pointTraceNormal: ends.filter(({ warn }) => !warn),
      pointTraceWarn: abnormal,
      pointTraceWarnNeedDeal: abnormal.filter((end) => !end.usid || !hadDealWarnWell.includes(end.usid)),
    })
  }
  return traces
}

export function traceSummary(trace: WellTrace | undefined, withPending: boolean) {
  if (!trace) return '正在追溯，请稍后'
  const { pointTraceNormal, pointTraceWarn, pointTraceWarnNeedDeal } = trace
  const found = `追溯：正常终点${pointTraceNormal.length}个，异常终点${pointTraceWarn.length}个`
  return withPending ? `${found}，待处理${pointTraceWarnNeedDeal.length}个` : found
}

/** The end at a place of the round that goes through the abnormal ends first, then the normal ones. */
export function endAt({ pointTraceWarn, pointTraceNormal, pointTraceWarnNeedDeal }: WellTrace, index: number) {
  const point = [...pointTraceWarn, ...pointTraceNormal][index]
  if (!point) return
  const alike = point.warn ? pointTraceWarn : pointTraceNormal
  const abnormal = point.warnType === '孤立点' ? '异常' : '追溯终点异常'
  return {
    point,
    name: [point.layerId, point.subtype].filter(Boolean).join('-'),
    state: point.warn ? abnormal : '正常',
    pending: pointTraceWarnNeedDeal.includes(point),
    counter: `${alike.indexOf(point) + 1}/${alike.length}`,
  }
}
