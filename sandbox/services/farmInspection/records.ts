/*
 * Keeps the daily inspection records: it seeds a list, takes new reports and pages through the
 * user's own or all of them. Unlike an order, a record has no further steps once it is stored.
 * `recordsOf` also feeds a count among the orders.
 */
import type { FarmInspectionRecord } from '../../../src/areas/farmInspection/types'
import type { Account } from '../../accounts'
import { now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { partOf, reportedFacility, seededFacilities } from './facilities'
import { accountOf, staff } from './staff'

/**
 * Each row gives outlet, intake, equipment and running state, in the order in which they are
 * unpacked below.
 */
const findings = [
  ['正常出水', '正常进水', '正常', '正常运行'],
  ['出水浑浊', '正常进水', '故障', '带病运行'],
  ['无出水', '无进水', '无电', '未运行'],
]

/** Daily records, the newest first. */
export const records = remember(() => {
  const facilities = seededFacilities()
  return Array.from({ length: 18 }, (_, at): FarmInspectionRecord => {
    // Remainders 0 to 2 pick their own row; 3 and 4 find none and fall back to the first, so three
    // records in five are normal.
    const [outlet, intake, equipment, runningState] = findings[at % 5] ?? findings[0]!
    // Every third record comes from the handler, so that more than one user has records of his
    // own.
    const { id, name } = accountOf(at % 3 === 2 ? staff.handler : staff.inspector)
    return {
      id: newId(),
      nwxjFacility: facilities[at % facilities.length],
      patrolRecordImport: {
        outletCheckItemDescription: outlet,
        intakeCheckItemDescription: intake,
        equipmentCheckItemDescription: equipment,
        runningState,
        reportUserId: id,
        reportUserName: name,
        reportDate: timeText(now() - (at + 1) * 86_000_000),
      },
    }
  })
})

export const recordsOf = ({ id }: Account) =>
  records.value.filter(({ patrolRecordImport }) => patrolRecordImport?.reportUserId === id)

export const recordServices: Handlers = {
  '/gwxj/PatrolRecord/Local/report': takes.form(({ user, params }) => {
    const found = partOf<NonNullable<FarmInspectionRecord['patrolRecordImport']>>(params, 'patrolRecordImport')
    if (!found.runningState) throw new Refusal('请选择运行状态')
    // The form names its reporter, who has to be the user logged in, because `recordsOf` selects
    // by this id.
    if (found.reportUserId !== user.id) throw new Refusal('上报人与登录用户不符')
    // The time of arrival replaces any date that was sent.
    const patrolRecordImport = { ...found, reportDate: timeText() }
    // A missing facility throws while the record is being built, so nothing is stored then.
    records.value.unshift({ id: newId(), nwxjFacility: reportedFacility(params), patrolRecordImport })
  }),
  '/gwxj/PatrolRecord/Local/listPage': takes.get(({ user, params }) => pageOf(recordsOf(user), params)),
  '/gwxj/NwWorkOrder/List/getAllPatrolRecord': takes.get(({ params }) => pageOf(records.value, params)),
}
