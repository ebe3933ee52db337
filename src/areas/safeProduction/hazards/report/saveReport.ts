import { nowAs } from '@/components/form/dates'
import { outdated, readNow } from '@/net/presentRecord'
import { dataOrRefusal, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type RiskInfo } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { createSteps } from '@/net/steps'

async function commit(report: RiskInfo): Promise<Id> {
  const created = dataOrRefusal(await safeProdService.commitRiskInfo(report))
  if (!created?.id) throw new RequestFailure('')
  return created.id
}

async function change(report: RiskInfo, id: Id): Promise<Id> {
  const { riskEliminateReport: now } = await readNow(() => safeProdService.getOneById({ reportId: id }), '隐患')
  // It was rectified as it was reported.
  if (now?.reformedTime) throw outdated('隐患')
  dataOrRefusal(await safeProdService.updateRiskInfo({ ...report, id }))
  return id
}

const told = ['reportType', 'infoId', 'riskType', 'riskGrade', 'riskDescribe', 'remark'] as const

/** The user's new report that says the same and still waits for its photo. */
async function find(report: RiskInfo, since: string): Promise<Id | undefined> {
  const days = { startDate: since.slice(0, 10), endDate: nowAs('date') }
  const query = { pageNumber: 1, pageSize: 50, type: '', reportType: '', ...days }
  const { records } = dataOrRefusal(await safeProdService.getAllMyScreenReportInfo(query))
  const isSame = (other: RiskInfo) => told.every((field) => String(other[field] ?? '') === String(report[field]))
  return records.find((other) => other.reportTime >= since && !other.reportPicIds?.length && isSame(other))?.id
}

/** Stores one report, however many tries it takes, and answers its id. With an id it changes that report. */
export function createReportSaver(id?: Id) {
  const steps = createSteps()
  return (report: RiskInfo) =>
    steps.take(
      'report',
      id === undefined
        ? {
            entered: report,
            run: () => commit(report),
            find: (since) => find(report, since),
            update: (stored) => change(report, stored),
          }
        : { entered: report, run: () => change(report, id) },
    )
}
