export interface Audit {
  /** Undefined until the auditor has chosen. */
  passed?: boolean
  opinion: string
}

/** When an audit has to give its reasons. */
export type OpinionRule = 'always' | 'onRefusal' | 'never'

export const needsOpinion = ({ passed }: Audit, rule: OpinionRule) =>
  rule === 'always' || (rule === 'onRefusal' && passed === false)

/** What an audit still lacks, in words for the user. */
export function auditFault(
  audit: Audit,
  { rule = 'onRefusal' as OpinionRule, noResult = '请选择审核结果', noOpinion = '请填写审核意见' } = {},
) {
  if (audit.passed === undefined) return noResult
  return needsOpinion(audit, rule) && !audit.opinion.trim() ? noOpinion : undefined
}
