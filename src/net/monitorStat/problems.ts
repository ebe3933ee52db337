import { by, service } from '../serviceTable'

export type TypeField = 'bigPipeToSmallPipe' | 'uphill' | 'mixed' | 'brokenTube' | 'isolatedPoint' | 'misalignment'
export type TypeCounts = Partial<Record<TypeField, number>>
export type Reviewed = { total?: number; totalHasReview?: number }

export interface AreaFigures extends Reviewed {
  typeStat?: TypeCounts
  typeStatHasReview?: TypeCounts
  areaStat?: (TypeCounts & Reviewed & { area: string })[]
}
export type CauseFigures = TypeCounts & { reason: string }

/** Names separated by commas. */
export type ProblemScope = { district: string; company: string; region?: string }

/** How far the problem points have been reviewed. */
export const problemFigures = service({
  getUserDistrict: by.sendGet<void, string[]>('getLoginUserDistrict'),
  getUserCompany: by.sendGet<void, string[]>(),
  getUserRegion: by.sendGet<void, string[]>(),
  /** `condition` names what the areas of the answer are. */
  statTypeByArea: by.sendGet<ProblemScope & { condition: string; manage: string }, AreaFigures | undefined>(),
  statTypeByReason: by.sendGet<ProblemScope, CauseFigures[] | undefined>(),
})
