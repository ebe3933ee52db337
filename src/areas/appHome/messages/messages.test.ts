/*
 * Checks both ways a message reaches the user against one shared sample: stored records go through
 * `readMessage` and `screenOf`, pushed frames through `frameLines`. Lines are mostly compared as
 * label and value joined, so the label "整改时限:" with the value "24小时" is one expected string. The
 * cases also cover content that cannot be parsed and types that the table does not hold.
 */
import { expect, test } from 'vitest'
import type { PushContent } from '@/net/safeProdService'
import { frameLines, type SafeProdPushMessage } from './pushFrame'
import { readOnlyPushType, screenOf } from './pushTypes'
import { readMessage } from './storedMessage'

/**
 * `infoName` and `projectName` differ, which shows where a line got its name: stored declarations
 * show 猎德, pushed ones 康王路.
 */
const about: PushContent = {
  pushContent: '请知悉。',
  projectName: '康王路',
  timeLimit: 24,
  riskDescribe: '无围挡',
  refromPerson: '李伟',
  isSelfEliminate: 0,
  infoId: 8,
  infoName: '猎德',
  infoType: 2,
  declareChildType: 3,
  processName: '审核',
  auditOpinion: '',
  updateContent: '电话',
  contestName: '竞赛',
  startTime: '今天',
  endTime: '明天',
}
/**
 * A record carries its content as a JSON string, so the sample is serialised unless a case passes
 * its own raw text.
 */
const stored = (pushType: number, pushContent = JSON.stringify(about)) =>
  readMessage({
    id: 7,
    pushType,
    pushTitle: '标题',
    pushTime: '',
    pushContent,
    hasRead: 0 as const,
    reportId: 9,
    taskName: '步骤',
  })

/**
 * Query data by group of types: the fields the type takes, plus `mesId`, which is the message's
 * own id 7.
 */
const hazard = { reportId: 9, taskName: '步骤', isSelfEliminate: 0, mesId: 7 }
const edit = { infoId: 8, declareChildType: 3, canEdit: true, mesId: 7 }
const audit = { infoId: 8, infoType: 2, processName: '审核', canAudit: true, mesId: 7 }
const look = { infoId: 8, mesId: 7 }

const hazardLines = ['康王路', '整改时限:24小时', '隐患描述:无围挡', '整改责任人:李伟', '请知悉。']
const contestLines = ['竞赛名:竞赛', '开始时间:今天', '结束时间:明天', '请知悉。']
const changedLines = ['猎德', '请知悉。', '变动的内容:电话']

test.each<[number, string, object, string[]]>([
  [1, 'riskDetail', { pushType: 1, ...hazard }, hazardLines],
  [12, 'riskDetail', { pushType: 12, ...hazard }, hazardLines],
  [13, 'informationDeclare', edit, ['项目名:猎德', '审核意见:', '请知悉。']],
  [14, 'projectDetail', look, ['猎德', '请知悉。']],
  [15, 'projectDetail', look, changedLines],
  [16, 'informationDeclare', edit, ['泵站名:猎德', '审核意见:', '请知悉。']],
  [17, 'pumpDetail', look, ['猎德', '请知悉。']],
  [18, 'pumpDetail', look, changedLines],
  [22, 'projectDetail', audit, ['请知悉。']],
  [23, 'pumpDetail', audit, ['请知悉。']],
  [24, 'gateStationDetail', audit, ['请知悉。']],
  [25, 'pipeMaintDetail', audit, ['请知悉。']],
  [26, 'informationDeclare', edit, ['闸站名:猎德', '审核意见:', '请知悉。']],
  [27, 'gateStationDetail', look, ['猎德', '请知悉。']],
  [28, 'gateStationDetail', look, changedLines],
  [29, 'informationDeclare', edit, ['作业班组:猎德', '审核意见:', '请知悉。']],
  [30, 'pipeMaintDetail', look, ['猎德', '请知悉。']],
  [31, 'pipeMaintDetail', look, changedLines],
  [32, 'competitionAnswer', {}, contestLines],
])('a stored message of type %i opens %s', (pushType, screen, data, lines) => {
  const message = stored(pushType)
  expect(screenOf(message, 'messageCenter')).toEqual({ screen, query: { from: 'messageCenter', data } })
  expect(message.lines.map(({ key, value }) => key + value)).toEqual(lines)
})

test('a study reminder opens the study report, whoever opens it', () => {
  for (const pushType of [19, 20, 21]) {
    // The opener passed below is `messageCenter`, yet the type's own `from` wins. Without a
    // `takes` list the data stays empty, without even `mesId`.
    const query = { from: 'messagePushModal', data: {} }
    expect(screenOf(stored(pushType), 'messageCenter')).toEqual({ screen: 'onlineStudy', query })
  }
})

test('every type is in one of the two groups', () => {
  // Integer keys are enumerated in ascending order, so this string is sorted although the table
  // adds 22 before 16.
  expect(readOnlyPushType).toBe('1,8,9,10,11,12,13,14,15,16,17,18,19,20,21,26,27,28,29,30,31,32')
})

const unknownType = 999

// An empty `updateContent` drops the change line of type 15, while the missing `pushContent` still
// leaves an empty line.
test.each<[string, number, string, string[]]>([
  ['nothing has changed', 15, '{"infoName":"猎德","updateContent":""}', ['猎德', '']],
  ['the type is unknown', unknownType, '{"pushContent":"新功能"}', ['新功能']],
  ['its content is no record', 1, '停水通知', ['停水通知']],
  ['it has no content', 1, '', []],
])('a message shows what it has when %s', (_, pushType, pushContent, lines) => {
  expect(stored(pushType, pushContent).lines.map(({ value }) => value)).toEqual(lines)
  if (pushType === unknownType) expect(screenOf(stored(unknownType), 'messageCenter')).toBeUndefined()
})

// Unlike a stored change, a pushed one keeps its label when `updateContent` is missing. The title
// of a finished hazard blanks the fifth line but does not remove it.
test.each<[string, string, Partial<SafeProdPushMessage['data']>, string[]]>([
  ['a hazard', 'riskEliminate', { pushType: 2 }, hazardLines],
  ['a finished hazard', 'riskEliminate', { title: '通知-隐患整改完成' }, [...hazardLines.slice(0, 4), '']],
  ['a declaration', 'projectPumpDeclare', { pushType: 14 }, ['康王路', '请知悉。']],
  ['a change', 'projectPumpDeclare', { pushType: 28, updateContent: undefined }, ['康王路', '请知悉。', '变动的内容:']],
  ['a study reminder', 'studyLackTime', { pushType: 19 }, ['请知悉。']],
  ['a contest', 'contestAnswerRemind', { pushType: 32 }, contestLines],
  ['something new', 'somethingNew', {}, []],
])('a pushed message tells of %s', (_, type, data, lines) => {
  // `data` is spread last so that a case can override the type 1 and the title; the cast admits a
  // kind outside the union.
  const frame = { id: 7, type, data: { title: '标题', pushType: 1, ...about, ...data } } as SafeProdPushMessage
  expect(frameLines(frame).map(({ key, value }) => key + value)).toEqual(lines)
})
