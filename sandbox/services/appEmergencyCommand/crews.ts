/*
 * Writes the records of crews that turn out and report, and plays five scripted crews through the
 * same two functions. A turn-out comes first, because a report copies its ids and then changes
 * that same crew object in place. Both steps append to shared lists and write a log line, so
 * scripted crews leave the same traces as any others that come this way.
 */
import type { ReportState } from '../../../src/net/emergencyService'
import { timeText } from '../../clock'
import { newId } from '../../state'
import { seedPhotos } from '../common/seedPhotos'
import { videoNoOf } from './cameras'
import { findPlace, placeNamed } from './places'
import { log, reports, turnOuts, type Report, type TurnOut } from './records'
import { personOf } from './roster'

/* What crews do, whoever plays them: a phone, the desk or a seed. */

export function addTurnOut(line: Pick<TurnOut, 'startId' | 'userId'> & Partial<TurnOut>): TurnOut {
  const { name, teamType } = personOf(line.userId)
  // The defaults stand first and `line` is spread last, so whatever the caller gives wins. The id
  // follows the length of the list: with two turn-outs present the next gets 5003, which stays
  // unique only as long as entries are not taken out.
  const turnOut: TurnOut = {
    turnOutId: 5001 + turnOuts.value.length,
    teamType,
    turnOutType: 'normal',
    pointId: 0,
    state: '已出勤未到位',
    isNear: false,
    report: '',
    persons: 4,
    equidCount: 1,
    carCount: 1,
    mainCars: '',
    otherCars: '',
    videoNo: '',
    members: [],
    startTime: timeText(),
    ...line,
  }
  turnOuts.value.push(turnOut)
  const place = findPlace(turnOut.pointId)
  // When no place is found for the point, the log line tells of the turn-out without a
  // destination.
  log(turnOut, `${name}已出勤${place ? `，前往${place.name}` : ''}`, turnOut.startTime)
  return turnOut
}

export function addReport(crew: TurnOut, line: Partial<Report> & { state: ReportState }): Report {
  const { startId, turnOutId, userId, pointId } = crew
  const report: Report = {
    ...{ id: newId(), startId, turnOutId, userId, pointId, reportTime: timeText() },
    ...{ waterHeight: '', waterLength: '', waterWidth: '' },
    ...{ reason: '', handle: '', traff: '', roadName: '', remark: '' },
    ...line,
  }
  reports.value.push(report)
  // Whoever tells of the water at his point has got there.
  if (report.state !== '在路上' && pointId) Object.assign(crew, { state: '已到位', isNear: true })
  // Being on the way or having arrived tells nothing of water, so the crew keeps its last finding,
  // such as 有积水, until a later one replaces it.
  if (report.state !== '在路上' && report.state !== '已到位') crew.report = report.state
  log({ ...crew, pointId: report.pointId }, `${personOf(report.userId).name}上报：${report.state}`, report.reportTime)
  return report
}

/** The crews that nobody signs in for: leader, point, car, camera, and the depth that they find there. */
const played: [userId: number, place: string, plate: string, camera: number, depth: number][] = [
  [2151, '体育中心南门', '粤A·D2101', 21, 15],
  [2152, '北岸涵洞', '粤A·D3101', 22, 30],
  [2153, '南洲地铁口', '粤A·D4101', 23, 0],
  [2154, '越秀东驻点', '粤A·D3201', 24, 0],
  [2155, '泰城路下穿通道', '粤A·D2301', 25, 10],
]

/** Lets them turn out and report. `timeAt` tells the time of each of a crew's four steps, from 0 on. */
export function playCrews(startId: number, timeAt: (step: number) => number, handled: (depth: number) => boolean) {
  for (const [index, [userId, place, mainCars, camera, usualDepth]] of played.entries()) {
    const strong = personOf(userId).teamType === '大型组'
    const crew = addTurnOut({
      ...{ startId, userId, mainCars, pointId: placeNamed(place).oid, videoNo: videoNoOf(camera) },
      ...(strong && { persons: 8, equidCount: 3 }),
      startTime: timeText(timeAt(0)),
    })
    const tell = (step: number, line: Parameters<typeof addReport>[1]) => {
      const { id } = addReport(crew, { ...line, reportTime: timeText(timeAt(step)) })
      seedPhotos({ server: 'emg', bizId: id, bizType: 'problemreport', first: index + step })
    }
    tell(1, { state: '已到位' })
    // A usual depth of 0 ends the story at step 2 with dry ground; steps 2 and 3 below are for the
    // crews with water.
    if (!usualDepth) {
      tell(2, { state: '无积水' })
      continue
    }
    // The depth varies with the warning: a `startId` of 4 gives 4 % 3 = 1, so a usual 15 becomes
    // 20. `handled` below still gets the usual 15.
    const water = { waterHeight: usualDepth + (startId % 3) * 5, waterLength: 40, waterWidth: 6 }
    tell(2, { state: '有积水', ...water, reason: '地势低,排水不及', handle: '泵排,开井盖', traff: '拥堵' })
    if (handled(usualDepth)) tell(3, { state: '已处理', remark: '积水已退，恢复通行' })
  }
}
