import type { PatrolTexts } from './relocationService'

export const inImplementation = '实施期'
export const related = '已关联'

export const hasProblem = ({ problemSituation }: Partial<PatrolTexts>) =>
  !['', '无'].includes(problemSituation?.trim() ?? '')

/** No progress reads like none that was told. */
export const progressText = ({ migrationProgress }: Partial<PatrolTexts>) =>
  `已完成 ${Number(migrationProgress) || '-'}%`
