/*
 * Puts the household, map and report handlers together as one area and adds what the desk may see
 * and do. The desk lists the reports in state '0', and its action moves one of them on to '7'.
 * Handlers and desk share the same reports, so a rectified one leaves the list.
 */
import type { Area } from '../../area'
import { households } from '../../city/households'
import { Refusal } from '../../handler'
import { countInBacklog } from '../appHome/backlog'
import { householdServices } from './households'
import { mapServices } from './onTheMap'
import { awaitsAudit, rectify, reportOf, reports, reportServices } from './reports'

// A function rather than a number, so that a count is taken from the reports as they stand when it
// is called.
countInBacklog(() => ({ suProblemAuditNum: reports.value.filter(awaitsAudit).length }))

export const sewerage = {
  handlers: [householdServices, mapServices, reportServices],
  deskState: () => ({
    householdRectifications: reports.value
      .filter(({ auditStatus }) => auditStatus === '0')
      .map(({ id, sewageCuuid, description }) => ({
        id,
        description,
        name: households.value.find(({ cuuid }) => cuuid === sewageCuuid)?.name,
      })),
  }),
  deskActions: {
    // The state is tested here because rectify itself tests nothing and would overwrite a report
    // in any state.
    rectifyHousehold({ id }) {
      const report = reportOf(id)
      if (report.auditStatus !== '0') throw new Refusal('该问题不在整改中')
      rectify(report)
    },
  },
} satisfies Area
