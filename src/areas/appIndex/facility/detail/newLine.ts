/*
 * Holds the form for a new line between two features and turns it into the request that creates
 * it. `newLineForm` gives the starting values, and `lineProblem` tells what is still to be filled
 * in. `isInTempChart` then decides between the two requests, which share the ends, sort and size
 * from `lineOf`. The order of the ends is the direction of flow, so swapping them reverses the
 * line.
 */
import { isBlank } from '@/components/form/formRows'
import type { Id } from '@/net/serviceTable'
import { stored, tables, type FacilityEntry } from '../entries'

/**
 * Also compared in code: only this choice makes `managedept` required and lets it be sent.
 */
export const otherOwner = '其他权属单位'
export const owners = ['Sellwyn权属', '区水务权属', otherOwner, '非公共管网(红线范围内)']

export interface LineForm {
  kind: '管线' | '沟渠'
  sort: string
  /** A pipe's diameter in millimetres, or a canal's width in metres. */
  width: Id
  height: Id
  manage: string
  managedept: string
  /** Both ends lie on the bottoms of their wells. */
  isSameHeight: boolean
  beg_h: Id
  end_h: Id
}

/**
 * Both defaults mean 30 centimetres, as 0.3 metres or 300 millimetres, so a change of kind needs a
 * new size as well.
 */
export const usualSize = (kind: LineForm['kind']) => {
  const size = kind === '沟渠' ? '0.3' : '300'
  return { width: size, height: size }
}

export const noHeights = { isSameHeight: false, beg_h: '', end_h: '' }

export const newLineForm = (): LineForm => ({
  kind: '管线',
  sort: '雨水',
  ...usualSize('管线'),
  manage: '',
  managedept: '',
  ...noHeights,
})

/** Along the flow. */
export type LineEnds = [from: FacilityEntry, to: FacilityEntry]

export const wellBottomsOf = ([from, to]: LineEnds) => ({
  beg_h: stored(from, '井底高程') ?? '',
  end_h: stored(to, '井底高程') ?? '',
})

/** A line that touches a drainage unit's own drawing goes into that drawing. */
export const isInTempChart = (ends: LineEnds, moduleId: string) =>
  moduleId === 'unitJudge' && ends.some(({ schame }) => schame === 'gzgxchartTemp')

/**
 * Returns the first problem only, or undefined when there is none. A drawing's line needs no
 * owner, as its request carries none.
 */
export function lineProblem(form: LineForm, inTempChart: boolean): string | undefined {
  if (isBlank(form.sort) || isBlank(form.width)) return '请补充设施详情'
  if (inTempChart) return undefined
  if (!form.manage) return '请补充管理单位'
  return form.manage === otherOwner && isBlank(form.managedept) ? '请补充其他权属单位' : undefined
}

function lineOf([from, to]: LineEnds, { kind, sort, width, height }: LineForm) {
  const [[sx = 0, sy = 0] = [], [ex = 0, ey = 0] = []] = [from.path[0], to.path[0]]
  // A pipe is round, so its diameter is sent as the height too: 300 gives 300 by 300, whatever the
  // form's `height` holds.
  const shape = kind === '沟渠' ? { tableName: tables.canal, height } : { tableName: tables.pipe, height: width }
  return { startUsid: from.usid ?? '', sx, sy, endUsid: to.usid ?? '', ex, ey, sort, width, ...shape }
}

export function lineRequest(ends: LineEnds, form: LineForm) {
  // A `managedept` typed before another owner was chosen is still in the form, so it is blanked
  // here.
  const { manage, managedept, beg_h, end_h } = form
  return { ...lineOf(ends, form), manage, managedept: manage === otherOwner ? managedept : '', beg_h, end_h }
}

export function tempLineRequest(ends: LineEnds, form: LineForm) {
  const line = lineOf(ends, form)
  return { ...line, chartUsid: ends.find(({ schame }) => schame === 'default')?.usid, chartLayer: line.tableName }
}
