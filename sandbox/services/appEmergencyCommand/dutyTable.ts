/*
 * Serves today's duty list of every company and the table in which one team sets its kinds of
 * turn-out. Both read the same stored columns, so a saved change shows in either answer from then
 * on.
 */
import type { DutyColumn, DutyTable, TodayDuty } from '../../../src/net/emergencyService'
import { Refusal, takes, type Handlers } from '../../handler'
import { remember } from '../../state'
import { leaders, personOf, phoneOf } from './roster'

/** Of 中区分公司. The groups from the second on choose their kind of turn-out. */
export const dutyColumns = remember<DutyColumn[]>(() => [
  { id: 1, groupName: '日期' },
  { id: 2, groupName: '班次' },
  { id: 3, groupName: '第一组', fixedType: '大型组' },
  { id: 4, groupName: '第二组', fixedType: '标准组' },
  { id: 5, groupName: '第三组', freeType: '巡防组' },
])
const teamId = 200

const heads = [
  ['公司本部', '苏晴', '陈静'],
  ['中区分公司', '谢军', '郑磊'],
  ['西区分公司', '高建国', '周敏'],
  ['南区分公司', '马文', '何磊'],
] as const

const todayDuty = () =>
  heads.map(([team, leadName, totalName], at): TodayDuty => {
    // Captains are the leaders whose unit bears the company's name; a company without any gets an
    // empty `dutyInfo`.
    const captains = leaders.filter(({ unit }) => unit === team)
    const dutyCaptains = captains.map((one) => ({ togroup: one.teamType, userName: one.name, phone: phoneOf(one) }))
    // The position in `heads` decides two things: the first entry alone is graded 统筹机构, and the
    // index is the last digit of both phone numbers.
    return {
      ...{ team, leadName, totalName, leadPhone: `1390000210${at}`, totalPhone: `1390000220${at}` },
      grade: at ? '分支机构' : '统筹机构',
      columnName: dutyColumns.value,
      dutyInfo: captains.length ? [{ dutyNum: 1, dutyCaptains }] : [],
    }
  })

export const dutyTableServices: Handlers = {
  '/emg/dutyManager/getTodayDutyInfo': takes.get(todayDuty),

  '/emg/dutyManager/configurationTurnOutType': takes.form((): DutyTable[] => {
    const dutyCaptains = [2103, 2101, 2104].map((officerId) => ({ officerId, userName: personOf(officerId).name }))
    return [{ teamId, columnName: dutyColumns.value, dutyInfo: [{ dutyCaptains }] }]
  }),
  '/emg/dutyManager/updateConfigurationTurnOutType': takes.form(({ params }) => {
    // Only team 200 with the match type `free` can be saved; anything else is refused before the
    // columns are touched.
    if (Number(params.teamId) !== teamId || params.matchType !== 'free') throw new Refusal('值班表不存在')
    // The sent list replaces all columns, so it must be complete. Text that is not JSON throws
    // here and leaves the old ones in place.
    dutyColumns.value = JSON.parse(params.columnName)
  }),
}
