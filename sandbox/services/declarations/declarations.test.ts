/*
 * Plays declarations through the sandbox's handlers under different logins, then looks at the
 * records and messages left behind. Each test starts from a reset sandbox, so what one files or
 * audits does not reach the next.
 */
import { beforeEach, expect, test } from 'vitest'
import { findAccount } from '../../accounts'
import { resetSandbox } from '../../state'
import { messagesOf, pushMessage } from '../appHome/messages'
import { as } from '../callerForTests'
import { findDeclaration, pushTypesOf, taskOf } from './record'
import { seedDeclaration } from './seeds'

beforeEach(resetSandbox)

/**
 * The opinion is always filled in, because a rejection without one is refused.
 */
const audit = (loginName: string, task: object, auditResult = 1) =>
  as(loginName)('/safeProduction/projectPumpAudit/infoDeclareAudit', { ...task, auditResult, auditOpinion: '已核' })

// The task is taken once and reused. After the rejection the open step belongs to the author, so
// the second audit by the same auditor fails. The three steps are the filing, the rejection stored
// as 2, and the open completion.
test('only the auditor audits, and only once', async () => {
  const declaration = seedDeclaration({ name: '新泵站', kind: 5, state: 'pending' })
  const task = taskOf(declaration)
  expect((await audit('sbshenbao', task)).data).toEqual({ success: false })
  expect((await audit('sbshenhe', task, 0)).data).toEqual({ success: true })
  expect((await audit('sbshenhe', task)).data).toEqual({ success: false })
  expect(declaration.steps.map(({ auditResult }) => auditResult)).toEqual([undefined, 2, undefined])
  expect(messagesOf(findAccount('sbshenbao')!)[0]).toMatchObject({ waiting: true })
})

// The login name doubles as the new station name, which shows whose update got through. A
// colleague may edit, but the state moves only when the holder completes.
test('only a completion returns a declaration to the audit, and strangers change nothing', async () => {
  const declaration = seedDeclaration({ name: '新泵站', kind: 5, state: 'returned' })
  const update = (loginName: string, isCompleteType: number) =>
    as(loginName)(
      '/safeProduction/pumpStationInfo/updatePumpStationInfo',
      {},
      {
        ...declaration.fields,
        id: declaration.id,
        pumpName: loginName,
        isCompleteType,
      },
    )
  expect((await update('sbxiqu', 0)).success).toBe(false)
  await update('sbtongshi', 0)
  expect(declaration).toMatchObject({ name: 'sbtongshi', state: 'returned' })
  await update('sbshenbao', 1)
  expect(declaration.state).toBe('pending')
})

test.each([1, 5, 6, 7] as const)('sample messages about kind %i tell of real declarations', async (kind) => {
  const user = findAccount('liwei')!
  const types = pushTypesOf(kind)
  // Index 3 is 'pending' in the order of news, so this message asks for an audit.
  pushMessage(user, types[3]!)
  const messages = messagesOf(user).filter(({ pushType }) => types.includes(pushType))
  const contents = messages.map(({ pushContent }) => JSON.parse(pushContent))
  expect(contents).toHaveLength(13)
  for (const { infoId, infoType, infoName, projectName, declareChildType } of contents) {
    expect(projectName).toBe(infoName)
    expect(findDeclaration(infoId, infoType)).toMatchObject({ name: infoName, kind: declareChildType })
  }
  // Succeeds only if the message names a declaration whose open audit step waits for this user.
  expect((await audit('liwei', contents[0])).data).toEqual({ success: true })
})
