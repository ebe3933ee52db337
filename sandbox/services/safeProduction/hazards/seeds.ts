/*
 * Fills the sandbox with hazards as it loads. Each one is reported and then led through its story
 * by flow functions that requests use too, with times set in the past. Finished hazards are seeded
 * first and their tasks closed. Then come the current stories, whose open tasks and messages are
 * left for users to handle.
 */
import { findAccount } from '../../../accounts'
import { hour, now } from '../../../clock'
import { remember } from '../../../state'
import { messagesOf } from '../../appHome/messages'
import { seedPhotos } from '../../common/seedPhotos'
import '../accounts'
import { userById } from '../companies'
import { declaredObjects } from '../declaredObjects'
import { findRelations } from '../relations'
import { riskDescriptions } from './dictionary'
import * as flow from './flow'
import { hazards, type Hazard, type TaskKind } from './record'

const server = 'safeProduction'

/** Whoever holds the hazard's open task of a kind. */
const holder = ({ tasks }: Hazard, kind: TaskKind) => tasks.find((task) => task.open && task.kind === kind)!.user

/**
 * Each event acts as the person whose turn it is. `holder` needs an open task, so an event must
 * follow the one that opens it: 'granted' after 'asked', 'passed' or 'rejected' after 'rectified'.
 */
const events: Record<string, (hazard: Hazard, time: number) => void> = {
  asked: (hazard, time) =>
    flow.askForExtension(hazard, 48, '连日降雨，现场无法施工。', { user: hazard.rectifier, time }),
  granted: (hazard, time) => flow.auditExtension(hazard, { hours: 48 }, { user: holder(hazard, 'extension'), time }),
  rectified(hazard, time) {
    flow.rectify(hazard, { user: hazard.rectifier, time })
    seedPhotos({ server, bizId: hazard.id, bizType: 'riskEliminateDispose', first: hazard.id + 1 })
  },
  passed: (hazard, time) => flow.passAudit(hazard, '1', { user: holder(hazard, 'audit'), time }),
  rejected: (hazard, time) =>
    flow.rejectAudit(hazard, '照片看不清整改部位，请重拍。', { user: holder(hazard, 'audit'), time }),
  finished(hazard, time) {
    // Each pass is given by whoever holds the audit at that point, so the number of audits need
    // not be known here.
    while (!hazard.finished) events.passed!(hazard, time)
  },
}

interface Story {
  hoursAgo: number
  /** Names of `events`, two hours apart. "late" lets the deadline pass. */
  told?: string
  object?: number
  reporter?: string
}

/** Adds a hazard that has been through its story. `object` is an index into the declared objects. */
export function seedHazard({ hoursAgo, told = '', object: at, reporter = 'aqshangbao' }: Story): Hazard {
  // The count so far varies the data. Number 3 takes object 9 (modulo the length), a limit of 72
  // hours and a remark; number 4 takes object 12, 48 hours and no remark.
  const number = hazards.value.length
  const object = declaredObjects.value[(at ?? number * 3) % declaredObjects.value.length]!
  const riskDescribe = riskDescriptions[number % riskDescriptions.length]!.id
  // Type and grade are read back from a relation of the description, so the three fit together as
  // `readFinding` demands.
  const relation = findRelations({ childRelateId: riskDescribe })[0]!
  const finding = {
    object,
    riskType: Number(relation.parentRelateId),
    riskGrade: Number(relation.dictId),
    riskDescribe,
    rectifier: userById(object.headId)!,
    reformTimeLimit: number % 2 ? 72 : 48,
    remark: number % 3 ? '' : '现场已口头提醒，请尽快落实。',
  }
  // Branches mostly find their hazards themselves.
  const user = reporter === 'aqshangbao' && object.companyId !== 200 ? finding.rectifier : findAccount(reporter)!
  let time = now() - hoursAgo * hour
  const hazard = flow.report(finding, { user, time })
  seedPhotos({ server, bizId: hazard.id, bizType: 'riskEliminateReport', first: number })
  for (const event of told.split(' ').filter(Boolean)) {
    // 'late' has no entry in `events` and only moves the time. With a limit of 48 hours, 'late
    // rectified' rectifies 50 hours after the report, past the deadline.
    time += (event === 'late' ? finding.reformTimeLimit : 2) * hour
    events[event]?.(hazard, time)
  }
  return hazard
}

const pastStories = [
  'rectified finished',
  'asked granted rectified finished',
  'rectified finished',
  'late rectified finished',
]

/** Hazards that are over, spread over the last months. */
export function seedPastHazards(count: number) {
  // Counting down seeds the oldest first: with a count of 36, the first is 4150 hours old and the
  // last about 261. The longest story takes 76 hours, so all of them have ended by now.
  for (let at = count; at > 0; at--) {
    seedHazard({ hoursAgo: 150 + (at * 4000) / count, told: pastStories[at % pastStories.length] })
  }
}

const stories: Story[] = [
  { hoursAgo: 120, object: 4, told: 'late rectified' },
  { hoursAgo: 100, object: 7 },
  { hoursAgo: 90, object: 3 },
  { hoursAgo: 44, object: 9, told: 'rectified passed' },
  { hoursAgo: 40, object: 1, told: 'rectified passed passed', reporter: 'aqzongbu' },
  { hoursAgo: 30, object: 11, told: 'rectified rejected' },
  { hoursAgo: 26, object: 2, told: 'rectified' },
  { hoursAgo: 20, object: 12, told: 'asked' },
  { hoursAgo: 3, object: 6, reporter: 'aqzongbu' },
]

remember(() => {
  seedPastHazards(36)
  // What is over has been read, and the leaders have let it rest.
  const tasks = hazards.value.flatMap((hazard) => hazard.tasks)
  // Must come before the stories are seeded, because their tasks have to stay open.
  for (const task of tasks) task.open = false
  stories.forEach(seedHazard)
  const recent = hazards.value.slice(-stories.length)
  const openMessages = new Set(
    recent.flatMap((hazard) => hazard.tasks).flatMap((task) => (task.open ? task.messages : [])),
  )
  const told = new Set(hazards.value.flatMap((hazard) => [hazard.reporter, ...hazard.tasks.map(({ user }) => user)]))
  for (const message of [...told].flatMap(messagesOf)) {
    // Messages are matched as objects, so those in a task must be the very ones that `messagesOf`
    // returns.
    if (!openMessages.has(message)) Object.assign(message, { hasRead: 1, waiting: false })
  }
})
