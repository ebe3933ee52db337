/*
 * Runs the daily patrols. A signed user opens a run for an area, checks in at its key nodes in any
 * order, and the check-in at the last one missing closes the run. Tasks are not stored: their
 * status is derived from the runs each time, so the remembered list of runs is the only state. New
 * runs go to the front of that list, and lookups rely on this to find the latest first.
 */
import dayjs from 'dayjs'
import type { PatrolAreaTask, PatrolRun, StoredFile } from '../../../src/net/patrolRecords'
import type { Id } from '../../../src/net/serviceTable'
import type { Account } from '../../accounts'
import { placeIn } from '../../city/places'
import { readArea } from '../../city/shapes'
import { now, timeText } from '../../clock'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { pageOf } from '../../paging'
import { newId, remember } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { linkedTo } from '../common/taskLink'
import { mustHaveSigned } from './briefings'
import { patrolAreas, type Area } from './patrolAreas'

/** One patrol of an area. Each area has one task a day, whose id is the area's plus 100. */
interface Run {
  id: string
  /**
   * The very object from patrolAreas, since runsToday compares by identity.
   */
  area: Area
  user: Pick<Account, 'id' | 'name'>
  runType: string
  dispatchedUserNumber: number
  carIds: string[]
  start: string
  /**
   * Missing while the patrol is under way. This alone tells an open run from a finished one.
   */
  end?: string
  /**
   * At most one entry for each node, because a repeated check-in is ignored.
   */
  checkIns: { nodeId: Id; time: string; files: StoredFile[] }[]
}

const cars = ['粤A3K218', '粤A7D605', '粤AB9132', '粤AF0476', '粤AH5589', '粤AM2760'].map((carNumber, at) => ({
  id: String(at + 1),
  carNumber,
}))

/**
 * Builds a finished run with every node checked in. It starts at minute 420, which is 7:00, and
 * takes 20 minutes a node: three nodes are reached at 7:20, 7:40 and 8:00, and the run ends at
 * 8:00. Odd days are by car, the others on foot.
 */
function pastRun(area: Area, daysAgo: number): Run {
  const at = (minutes: number) =>
    timeText(dayjs(now()).startOf('day').subtract(daysAgo, 'day').add(minutes, 'minute').valueOf())
  const id = newId()
  const isByCar = daysAgo % 2 === 1
  return {
    id,
    area,
    user: isByCar ? { id: '1601', name: '罗志强' } : { id: '1602', name: '何小燕' },
    runType: isByCar ? '车巡' : '人巡',
    dispatchedUserNumber: 2,
    carIds: isByCar ? ['1'] : [],
    start: at(420),
    end: at(420 + 20 * area.lstPatrolAreaKeyNode.length),
    checkIns: area.lstPatrolAreaKeyNode.map((node, index) => ({
      nodeId: node.id,
      time: at(440 + 20 * index),
      files: index ? [] : seedPhotos({ server: 'vrek', bizId: id, bizType: 'patrolAreaKeyNodeRecord' }),
    })),
  }
}

/** The newest first. One area has been patrolled this morning. */
export const runs = remember<Run[]>(() => [
  pastRun(patrolAreas[3]!, 0),
  ...[1, 2, 3, 4, 5, 6, 7].flatMap((daysAgo) => [
    pastRun(patrolAreas[0]!, daysAgo),
    pastRun(patrolAreas[daysAgo]!, daysAgo),
  ]),
])

/**
 * An open run counts whatever day it began, so a patrol that passes midnight can be finished. A
 * finished one counts only on the day it started.
 */
const runsToday = (area: Area) =>
  runs.value.filter((run) => run.area === area && (!run.end || dayjs(run.start).isSame(now(), 'day')))

function taskOf(area: Area): PatrolAreaTask & { id: number } {
  const today = runsToday(area)
  // One finished run is enough for 已巡视, whoever made it and even if somebody else's run is still
  // open.
  const status = today.some(({ end }) => end) ? '已巡视' : today.length ? '巡视中' : '待巡视'
  return { id: area.id + 100, taskId: area.id + 100, status, patrolArea: area }
}

function areaOfTask(taskId: unknown) {
  // Undoes the offset that taskOf adds: task 101 leads to area 1.
  const area = patrolAreas.find(({ id }) => id + 100 === Number(taskId))
  if (!area) throw new Refusal('巡视任务不存在')
  return area
}

/**
 * Looks only at the user's own run, so two people can patrol the same area at once, each with
 * their own check-ins.
 */
const openRunOf = (user: Account, area: Area) => runsToday(area).find((run) => run.user.id === user.id && !run.end)
const isCheckedIn = (run: Run | undefined, id: Id) => Boolean(run?.checkIns.some(({ nodeId }) => nodeId === id))

/**
 * An empty counts text means that nothing was reported during the run, which selects the second
 * sentence.
 */
function performanceOf(run: Run): NonNullable<PatrolRun['inspectionPerformance']> {
  const { total, groups, counts } = linkedTo('巡查', run.id)
  return {
    info: counts ? `本次巡视共上报${total}宗：${counts}。` : '本次巡视未上报问题。',
    lstInspectionPerformance: groups,
  }
}

function recordOf(run: Run): PatrolRun {
  const { id, area, user, runType, dispatchedUserNumber } = run
  return {
    id,
    patrolAreaName: area.name,
    taskInfo: {
      taskStartTime: run.start,
      taskEndTime: run.end ?? '',
      cars: cars.filter(({ id }) => run.carIds.includes(id)).map(({ carNumber }) => carNumber),
      users: [user.name],
      dispatchedUserNumber,
      runType,
    },
    pipeStat: area.pipeStat,
    lstPatrolAreaKeyNodeRecords: run.checkIns.map(({ nodeId, time, files }) => ({
      ...area.lstPatrolAreaKeyNode.find(({ id }) => id === nodeId)!,
      region: area.region,
      auth: area.auth,
      createInfo: { createUserName: user.name, createDate: time },
      uploadFile: files,
    })),
    inspectionPerformance: performanceOf(run),
  }
}

function pageOfRuns(found: Run[], params: Call['params']) {
  // Pages first and converts afterwards, so pipe statistics are only worked out for the areas on
  // the page asked for.
  const page = pageOf(found, params)
  return { ...page, records: page.records.map(recordOf) }
}

/**
 * Serves both the question before a check-in and the check-in itself, so the two agree on which
 * node is the last. A run of another user is refused as if it did not exist.
 */
function checkInOf({ user, params }: Call) {
  const run = runs.value.find(({ id, user: own }) => id === params.patrolAreaTaskDetailId && own.id === user.id)
  if (!run) throw new Refusal('巡视记录不存在')
  const nodes = run.area.lstPatrolAreaKeyNode
  const node = nodes.find(({ id }) => id === Number(params.patrolAreaKeyNodeId))
  if (!node) throw new Refusal('关键节点不属于当前巡视区域')
  // The node at hand counts as done already. With nodes 1000, 1001 and 1002, and check-ins at 1000
  // and 1002, node 1001 is the last although it is not the last in the list.
  return { run, node, isLast: nodes.every(({ id }) => id === node.id || isCheckedIn(run, id)) }
}

export const patrolServices: Handlers = {
  '/vrek/patrolAreaTask/appCount': takes.get(() => patrolAreas.length),

  '/vrek/patrolAreaTask/appList': takes.get(({ params }) => {
    const { patrolAreaId, status, keyWord = '' } = params
    const areas = patrolAreas.filter(
      ({ id, name, number }) => (!patrolAreaId || id === Number(patrolAreaId)) && `${name} ${number}`.includes(keyWord),
    )
    // The status exists only after taskOf has derived it, so this filter cannot join the one
    // above.
    return pageOf(
      areas.map(taskOf).filter((task) => !status || task.status === status),
      params,
    )
  }),

  '/vrek/patrolArea/getPatrolAreaOrPointByPointAndBuffer': takes.get(({ params }) => {
    const place = placeIn(params)
    const away = ({ x, y }: typeof place) => Math.hypot(x - place.x, y - place.y)
    const area = patrolAreas.find(({ wkt }) => readArea(wkt)!.contains(place))
    // Stays undefined outside all areas, and both parts of the answer are then null.
    const inReach = area?.lstPatrolAreaKeyNode.filter((node) => away(node) <= Number(params.buffer))
    // Takes the nearest node within reach: with a buffer of 50 and nodes 20 and 35 away, the one
    // at 20. Sorting works on the filtered copy and leaves the area's own order alone.
    return { patrolAreaVO: area ?? null, patrolAreaKeyNodeVO: inReach?.sort((a, b) => away(a) - away(b))[0] ?? null }
  }),

  '/vrek/car/webList': takes.get(({ params }) => pageOf(cars, params)),
  '/vrek/car/getUserLastestCarId': takes.get(
    ({ user }) => runs.value.find((run) => run.user.id === user.id && run.carIds.length)?.carIds ?? null,
  ),

  // Who starts again, because the app was closed on the way, goes on with the patrol that is open.
  '/vrek/patrolAreaTask/addPatrolAreaTaskDetail': takes.form(({ user, params }) => {
    const area = areaOfTask(params.taskId)
    mustHaveSigned(user, params.securityRecordId)
    // Comes before the search for an open run, so once anybody has finished the area today, an
    // unfinished run there cannot be resumed through this service.
    if (taskOf(area).status === '已巡视') throw new Refusal('该区域今天已巡视')
    // A missing, zero or non-numeric head count becomes NaN or 0, and all of these are refused.
    if (!params.runType || !Number(params.dispatchedUserNumber)) throw new Refusal('缺少巡视方式或出勤人数')
    const crew = {
      runType: params.runType,
      dispatchedUserNumber: Number(params.dispatchedUserNumber),
      carIds: params.lstCarId ? String(params.lstCarId).split(',') : [],
    }
    const open = openRunOf(user, area)
    // The open run keeps its id, start and check-ins and takes over only the crew details just
    // sent.
    if (open) return { id: Object.assign(open, crew).id }
    const id = newId()
    // Goes to the front, which getUserLastestCarId needs to find the most recent car.
    runs.value.unshift({ id, area, user: { id: user.id, name: user.name }, start: timeText(), checkIns: [], ...crew })
    return { id }
  }),

  '/vrek/patrolAreaTask/getPatrolAreaKeyNodesByTaskId': takes.get(({ user, params }) => {
    const area = areaOfTask(params.taskId)
    const run = openRunOf(user, area)
    // Without an open run no node is flagged, so a finished patrol also shows its nodes as
    // unchecked.
    return area.lstPatrolAreaKeyNode.map((record) => ({ record, flag: isCheckedIn(run, record.id) }))
  }),

  '/vrek/patrolAreaTask/getPatrolAreaKeyNodeBeforeRecord': takes.form((call) => {
    // Only asks and stores nothing; the check-in itself is a separate call.
    const { run, isLast } = checkInOf(call)
    return { idLastNode: isLast, inspectionPerformanceText: performanceOf(run).info }
  }),

  '/vrek/patrolAreaTask/addPatrolAreaKeyNodeRecords': takes.form((call) => {
    const { run, node, isLast } = checkInOf(call)
    // A repeated request succeeds without a change, so the first time and its photos stay.
    if (isCheckedIn(run, node.id)) return
    // Splitting an empty text gives one empty piece. The filter drops it, so no file with an empty
    // id is stored.
    const files = String(call.params.lstFile ?? '')
      .split(',')
      .filter(Boolean)
    run.checkIns.push({ nodeId: node.id, time: timeText(), files: files.map((id) => ({ id })) })
    // isLast was worked out before the push but includes this node, so it still holds. Setting the
    // end turns the task to 已巡视.
    if (isLast) run.end = timeText()
  }),

  '/vrek/patrolAreaTask/getPatrolAreaTaskByPatrolAreaId': takes.json(({ params }) =>
    pageOfRuns(
      runs.value.filter(({ area }) => area.id === Number(params.patrolAreaId)),
      params,
    ),
  ),
  '/vrek/patrolAreaTask/appMyTaskList': takes.get(({ user, params }) =>
    pageOfRuns(
      runs.value.filter((run) => run.user.id === user.id),
      params,
    ),
  ),
}
