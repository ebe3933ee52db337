import { nowAs } from '@/components/form/dates'
import { createSaver } from '@/net/createSaver'
import { dataOrRefusal, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type RiskInfo } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'

async function save(report: RiskInfo): Promise<Id> {
  const created = dataOrRefusal(await safeProdService.commitRiskInfo(report))
  if (!created?.id) throw new RequestFailure('')
  return created.id
}

const told = ['reportType', 'infoId', 'riskType', 'riskGrade', 'riskDescribe', 'remark'] as const

/** The user's report of today that says the same and still waits for its photo. */
async function find(report: RiskInfo): Promise<Id | undefined> {
  const today = nowAs('date')
  const query = { pageNumber: 1, pageSize: 50, type: '', reportType: '', startDate: today, endDate: today }
  const { records } = dataOrRefusal(await safeProdService.getAllMyScreenReportInfo(query))
  const isSame = (other: RiskInfo) => told.every((field) => String(other[field] ?? '') === String(report[field]))
  return records.find((other) => !other.reportPicIds?.length && isSame(other))?.id
}

/** Answers the report's id. With one it changes that report. */
export const createReportSaver = (id?: Id) =>
  createSaver<RiskInfo, Id>({
    save,
    find,
    update: async (report, stored) => dataOrRefusal(await safeProdService.updateRiskInfo({ ...report, id: stored })),
    stored: id,
  })
