import { by, service } from '@/net/serviceTable'

/** How much work waits for the user. What the server leaves out is none of the user's business. */
export type BacklogCounts = Partial<Record<BacklogKey, number | null>>

export type BacklogKey =
  | 'unitRegAuditNum'
  | 'unitRegExpiredNum'
  | 'unitPzRegAuditNum'
  | 'unitRegPrePushProbNum'
  | 'suProblemAuditNum'
  | 'repairAuditNum'
  | 'repairAcceptNum'
  | 'prjfixPreRltNum'
  | 'prjfixRltExpirekNum'
  | 'patrolMaccNum'
  | 'overdueSitNum'
  | 'designAskNum'
  | 'preSpotLineLength'
  | 'fixPreSubmitNum'

export const backlogService = service({
  getBacklogCount: by.sendPost<void, BacklogCounts | null>(),
  /** Whether the user works for a contractor. "false" or nothing at all means no. */
  checkExternalUnit: by.sendGet<void, string | boolean | null>(),
})
