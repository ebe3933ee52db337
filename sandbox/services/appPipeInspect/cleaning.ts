/*
 * Takes cleaning tasks from creation to the moment they wait for approval. Starting needs a signed
 * briefing and sets a flag, reports are accepted only while that flag is set, and the closing
 * report clears it and moves the task to 待审核. The reports are kept on the task, and the facility
 * totals are worked out from them at each request. The services share one remembered list of
 * tasks.
 */
import type { CleanOrder, CleanReport, CleanTask, StoredCleanReport } from '../../../src/net/cleanTaskService'
import { quarters } from '../../city/quarters'
import { addressAt } from '../../city/addresses'
import { areaWkt, boxRing } from '../../city/shapes'
import { day, now, timeText } from '../../clock'
import { Refusal, takes, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { linkedTo } from '../common/taskLink'
import { mustHaveSigned } from './briefings'
import { centreOf, featuresNumbered, outlineOf, ownerAt, statOf } from './facilities'
import { teamOf } from './teams'

/**
 * isStarted stands beside the status: a task that has been started keeps its status and still
 * counts as open until the closing report.
 */
type Task = CleanTask & { isStarted?: boolean; reports: StoredCleanReport[] }

/**
 * The outline is 160 wide and 50 high, with y in the middle: west 42690 and y 30184 give 42690 to
 * 42850 by 30159 to 30209. The owner is looked up at the west end.
 */
function seeded(name: string, west: number, y: number, status: string): Task {
  const wkt = areaWkt(boxRing(west, y - 25, west + 160, y + 25))
  const [roadStart = '', roadEnd = ''] = [west, west + 160].map((x) => {
    const { street = '', streetNumber = '' } = addressAt({ x, y }) ?? {}
    return street + streetNumber
  })
  const order = { id: newId(), name, status, source: '计划', roadStart, roadEnd, teamName: '清疏一班' }
  return { ...order, wkt, ...ownerAt({ x: west, y }), createDate: timeText(now() - 3 * day), reports: [] }
}

/**
 * Handed out to the quarters in turn, beginning again after the seventh, so that the list shows
 * tasks in different states.
 */
const states = ['待清疏', '待清疏', '待审核', '已通过', '待下派', '不通过', '已达标']

/** The newest first. */
export const cleanTasks = remember<Task[]>(() => [
  seeded('泰城路污水管清疏', 42690, 30184, '待清疏'),
  ...quarters.map(({ name, west, south }, at) => seeded(`${name}主干管清疏`, west, south, states[at % states.length]!)),
])

/**
 * Rejected tasks are open as well, which lets a crew start them again.
 */
const isOpen = ({ status }: Task) => ['待清疏', '不通过', '不达标'].includes(status)

function taskOf(id: unknown) {
  const task = cleanTasks.value.find((one) => one.id === id)
  if (!task) throw new Refusal('清疏任务不存在')
  return task
}

export const cleaningServices: Handlers = {
  '/vrek/cleanTask/appTaskCount': takes.get(() => cleanTasks.value.filter(isOpen).length),

  '/vrek/cleanTask/appList': takes.get(({ params }) => {
    const { keyWord = '', status } = params
    // Each row is a copy with its reports blanked, so the list stays small and the stored task
    // keeps them.
    return pageOf(
      cleanTasks.value
        .filter((task) => task.name.includes(keyWord) && (!status || task.status === status))
        .map((task) => ({ ...task, reports: undefined, relatedInfo: linkedTo('清疏', String(task.id)).counts })),
      params,
    )
  }),

  '/vrek/cleanTask/startClean': takes.json(({ user, params }) => {
    const task = taskOf(params.id)
    mustHaveSigned(user, params.securityRecordId)
    if (!isOpen(task)) throw new Refusal(`任务${task.status}，不能开始清疏`)
    task.isStarted = true
  }),

  '/vrek/cleanTask/getDetail': takes.get(({ params }) => taskOf(params.id)),
  '/vrek/cleanTask/getTaskDetailFacility': takes.get(({ params }) => {
    const { reports, company, district, region } = taskOf(params.id)
    // The numbers of all reports are pooled and the network is filtered by them, so a pipe named
    // in two reports is counted once.
    const cleaned = featuresNumbered(reports.flatMap(({ usids }) => usids))
    const { wellCount, combCount, ysLineLength, wsLineLength, hlLineLength } = statOf(cleaned)
    // Features without d_s add nothing, and repeated values merge: 300, 300 and 500 become
    // '300,500'.
    const diameter = [...new Set(cleaned.flatMap(({ fields }) => fields.d_s ?? []))].join()
    // Adding numbers already rounded can bring back a long binary fraction, hence the second
    // rounding.
    const lineLen = Number((ysLineLength + wsLineLength + hlLineLength).toFixed(2))
    return { company, district, region, diameter, lineLen, wellCount, combCount }
  }),

  '/vrek/cleanTask/saveDetail': takes.json(({ params, query }) => {
    const report = params as CleanReport
    const task = taskOf(report.taskId)
    const isEnd = String(query?.isEndClean) === 'true'
    if (!task.isStarted) throw new Refusal('清疏任务没有在进行中')
    if (!report.cleanDate || !report.sort || !report.type || !report.cleanType) throw new Refusal('请填写必填项')
    // Checked before the push, so the closing report does not count for itself: at least one
    // earlier report must exist.
    if (isEnd && !task.reports.length) throw new Refusal('请先上报已完成的清疏范围')
    task.reports.push({ ...report, createDate: timeText() })
    // 待审核 is not an open status, so from here on both new reports and a new start are refused.
    if (isEnd) Object.assign(task, { status: '待审核', isStarted: false })
  }),

  '/vrek/cleanTask/saveEmergencyTask': takes.json(({ params }) => {
    const { source, name, roadStart, roadEnd, team, usids } = params as CleanOrder
    const features = featuresNumbered(usids)
    if (!source || !name || !features.length) throw new Refusal('请填写必填项并选择管线')
    const wkt = outlineOf(features)
    const teamName = teamOf(team)?.teamName ?? ''
    // Without a known team the task becomes 待下派, which isOpen leaves out, so it cannot be started
    // yet.
    const order = { id: newId(), source, name, roadStart, roadEnd, teamName, status: teamName ? '待清疏' : '待下派' }
    cleanTasks.value.unshift({ ...order, wkt, ...ownerAt(centreOf(wkt)), createDate: timeText(), reports: [] })
    return { id: order.id }
  }),
}
