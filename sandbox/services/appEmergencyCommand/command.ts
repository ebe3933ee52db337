/*
 * Carries out the command centre's acts on a rainstorm warning: starting, changing, lifting and
 * ending it, and calling or placing single crews. Each act on the warning changes the record, adds
 * a step to its history and then notifies the leaders, while members without a notice of their own
 * are left to them. A new warning is refused while another is running.
 */
import { now, timeText } from '../../clock'
import { Refusal } from '../../handler'
import { addTurnOut, playCrews } from './crews'
import { tell } from './notices'
import { findPlace } from './places'
import {
  crewsOut,
  needCrew,
  needWarning,
  runningWarning,
  warningLevels,
  warnings,
  type Warning,
  type WarningLevel,
} from './records'
import { roster } from './roster'

/* What the command centre does. The desk and the walks play it. */

/** Members hear of a warning from their leader. */
const alerted = roster.filter(({ loginName, isMember }) => loginName && !isMember).map(({ userId }) => userId)

function decide(warning: Warning, changeType: Warning['steps'][number]['changeType'], msg: string) {
  warning.steps.push({ time: timeText(), changeType, msg, operator: '苏晴' })
}

export function startWarning(level: WarningLevel = '黄色') {
  if (runningWarning()) throw new Refusal('已有预警在进行中', 400)
  // Ids follow from how many warnings there have been: the first gets 701, the third 703. Removing
  // one from the list would make an id come up twice.
  const [startId, name] = [701 + warnings.value.length, `启动暴雨${level}预警`]
  const warning: Warning = { startId, level, name, startTime: timeText(), lifted: false, steps: [] }
  warnings.value.push(warning)
  decide(warning, '启动', name)
  playCrews(startId, now, (depth) => depth < 15)
  // 蒋涛 is sent out at once, to wherever he finds water.
  addTurnOut({ startId, userId: 2107, turnOutType: 'extra', mainCars: '粤A·D1005' })
  // The crew sent out just above already has its task, so it is left out of the general call.
  const called = alerted.filter((userId) => userId !== 2107)
  tell(called, { type: 'reserve', msg: `${name}，请各应急队伍立即出勤布防` })
}

export function changeWarning(level: WarningLevel) {
  const warning = needWarning()
  // Compares positions, so the levels must be listed from mildest to gravest.
  const changeType = warningLevels.indexOf(level) < warningLevels.indexOf(warning.level) ? '降级' : '升级'
  // Changing the level also puts a lifted warning back in force.
  Object.assign(warning, { level, name: `启动暴雨${level}预警`, lifted: false })
  const msg = `预警${changeType}为暴雨${level}预警`
  decide(warning, changeType, msg)
  tell(alerted, { type: 'reserveChange', msg })
}

export function liftWarning() {
  const warning = needWarning()
  // Lifting sets no end time; that is left to ending the warning, which also closes the crews'
  // turn-outs.
  warning.lifted = true
  decide(warning, '撤防', `撤防暴雨${warning.level}预警`)
  tell(alerted, { type: 'revocationReserve', msg: `暴雨${warning.level}预警已解除，可以撤防` })
}

export function endWarning() {
  const warning = needWarning()
  for (const crew of crewsOut()) crew.state = '已结束出勤'
  Object.assign(warning, { lifted: true, endTime: timeText() })
  decide(warning, '解除', `解除暴雨${warning.level}预警`)
  tell(alerted, { type: 'endreserve', msg: `暴雨${warning.level}预警已结束` })
}

export const urge = (userId: number) => tell([userId], { type: 'urge', msg: '请尽快上报现场情况' })

export function callExtra(userId: number) {
  // Called for its check alone; the warning itself is not used.
  needWarning()
  tell([userId], { type: 'extra', msg: '请额外出动，到达后上报临时布防点' })
}

/** A crew's main car reaches its point. Answers the point. */
export function arrive(userId: number) {
  const crew = needCrew(userId)
  const place = findPlace(crew.pointId)
  if (!place) throw new Refusal('该队伍没有任务点', 400)
  // The flag is set after the notice, so a second arrival answers the point again without another
  // message. A crew without a point is refused before it is marked.
  if (!crew.isNear) tell([userId], { type: 'arrive', msg: `您已到达${place.name}附近，请上报到位情况` })
  crew.isNear = true
  return place
}
