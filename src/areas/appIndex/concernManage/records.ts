import dayjs from 'dayjs'
import type { FlowAreaUnit, FocusPoint, StoredSample, StoredUnit } from '@/net/pipe/concernPoints'
import type { Id } from '@/net/serviceTable'

export const closedState = '关闭'
export const states = ['可疑', '问题', '已处理', closedState]

/** One sample of the water. Those of one place share its code. */
export interface AnalysisPoint {
  id?: Id
  codeNo: string
  name: string
  time: string
  x: number
  y: number
  COD: string
  ammoniaNitrogen: string
  waterYield: string
  remark: string
}
export type SamplePlace = Pick<AnalysisPoint, 'codeNo' | 'name' | 'x' | 'y'>
export type DialogType = 'add' | 'copy' | 'edit' | 'view'

/** The code of the concern point itself. */
export const ownCode = '+'
const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']

/** Nothing when all 26 are taken. */
export const freeCode = (samples: AnalysisPoint[]) =>
  letters.find((letter) => !samples.some(({ codeNo }) => codeNo === letter))

/** The code of a sample that is added. A colleague may have given that of its new place to another one meanwhile. */
export function codeAmong(samples: AnalysisPoint[], { codeNo, x, y }: SamplePlace) {
  const sameCode = samples.filter((other) => other.codeNo === codeNo)
  // As text, since old samples may have no place.
  const isThere = (other: SamplePlace) => `${[other.x, other.y]}` === `${[x, y]}`
  const isFree = codeNo === ownCode || !sameCode.length || sameCode.some(isThere)
  return isFree ? codeNo : (freeCode(samples) ?? codeNo)
}

/** "+", then A to Z, then whatever else is stored. Samples of one place keep their order. */
export function sortedByCode(samples: AnalysisPoint[]) {
  const order = [ownCode, ...letters]
  const rank = ({ codeNo }: AnalysisPoint) => (order.includes(codeNo) ? order.indexOf(codeNo) : order.length)
  return [...samples].sort((one, other) => rank(one) - rank(other))
}

/** The first sample of each place. Those without a code are places of their own. */
export const placesOf = (samples: AnalysisPoint[]) =>
  samples.filter(({ codeNo }, at) => !codeNo || samples.findIndex((other) => other.codeNo === codeNo) === at)

export const isSampledThatDay = (samples: AnalysisPoint[], { name, time }: AnalysisPoint) =>
  samples.some((other) => other.name.trim() === name.trim() && dayjs(other.time).isSame(time, 'day'))

export const newSample = ({ codeNo, name, x, y }: SamplePlace, time: string): AnalysisPoint => ({
  ...{ codeNo, name, x, y, time },
  ...{ COD: '', ammoniaNitrogen: '', waterYield: '', remark: '' },
})

export const measuredLines = ({ COD, ammoniaNitrogen, waterYield }: AnalysisPoint) =>
  [
    ['COD：', COD, 'mg/L'],
    ['氮氨：', ammoniaNitrogen, 'mg/L'],
    ['流量：', waterYield, 'm³/h'],
  ].flatMap((line) => ((line[1] ?? '') === '' ? [] : [line.join('')]))

/** One damaged text must not keep a whole point from opening. */
function parsed<T>(text?: string): Partial<T> {
  try {
    return JSON.parse(text || '{}') ?? {}
  } catch {
    return {}
  }
}

export const remarkOf = (point?: Pick<FocusPoint, 'workInfo'>) =>
  parsed<{ remark: string }>(point?.workInfo).remark ?? ''

/** It starts from what is stored each time, so that only the latest change of state is noted. */
export function remarkFor(state: string, time: string, stored?: Pick<FocusPoint, 'stateText' | 'workInfo'>) {
  if (!stored) return `${state}：${time}`
  const remark = remarkOf(stored).trim()
  return state === stored.stateText ? remark : `${remark}\n状态修改为${state}：${time}`
}

/** What was added to the older notes, with which a form began, is added to those of now. */
function notesOver(entered: string, before: string, now: string) {
  const start = before.trim()
  if (now === before || !entered.startsWith(start)) return entered
  const added = entered.slice(start.length).trim()
  return added ? `${now.trim()}\n${added}` : now
}

/** The notes of a stored point. They grow at their end, and two people may be writing on. */
export function createNotes() {
  let before = ''
  /** The latest first. The server may hold any of them after a lost answer, and what was `over` others' notes once. */
  let tries: { sent: string; over: string }[] = []

  return {
    begin(notes: string) {
      before = notes
      tries = []
    },
    /** What to save when the server holds the notes of `now`. */
    over(entered: string, now: string) {
      const own = tries.find(({ sent }) => sent && now.startsWith(sent))
      const over = own ? own.over + now.slice(own.sent.length) : now
      const sent = notesOver(entered, before, over)
      tries.unshift({ sent, over })
      return sent
    },
  }
}

export const sampleOf = ({
  id,
  codeNo,
  analysisName,
  analysisTime,
  remark,
  itemInfo,
}: StoredSample): AnalysisPoint => ({
  ...newSample({ codeNo, name: analysisName ?? '', x: NaN, y: NaN }, analysisTime),
  id,
  remark: remark ?? '',
  ...parsed<AnalysisPoint>(itemInfo),
})

/** Saved by itself, a sample carries its remark among its values; saved with a new point, beside them. */
export function storedSample(sample: AnalysisPoint, way: 'alone' | 'withPoint'): StoredSample {
  const { codeNo, name, time, x, y, COD, ammoniaNitrogen, waterYield, remark } = sample
  const values = { x, y, COD, ammoniaNitrogen, waterYield }
  const head = { codeNo, analysisName: name, analysisTime: time }
  return way === 'alone'
    ? { id: sample.id ?? '', ...head, itemInfo: JSON.stringify({ ...values, remark }) }
    : { ...head, itemInfo: JSON.stringify(values), remark }
}

export const storedUnit = ({ blockid, subtype, addfield5, inHouseWellNum, wkt }: FlowAreaUnit): StoredUnit => ({
  flowAreaId: blockid,
  unitName: subtype,
  unitType: addfield5,
  inHouseWellNum,
  unitWkt: wkt?.value,
})
