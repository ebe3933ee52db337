/*
 * Runs the check-in calls as two accounts and holds them to one check-in a day for each duty,
 * handed ones included. The tests change shared state, so the sandbox is reset before each of
 * them.
 */
import { beforeEach, expect, test } from 'vitest'
import { dayText } from '../../clock'
import { resetSandbox } from '../../state'
import { as } from '../callerForTests'

beforeEach(resetSandbox)

const folder = '/safeProduction/dailyPerformCheck'
const gate = { infoId: 110, infoType: 3 }
/**
 * 休假 in the remark lets `saveCheck` accept an empty address without coordinates.
 */
const checkIn = async (loginName: string) =>
  (await as(loginName)(`${folder}/saveCheck`, {}, { ...gate, checkAddress: '', remark: '休假' })).data
const entryOf = async (loginName: string) => {
  const { projectList } = (await as(loginName)(`${folder}/getProjectRelate`, { pageSize: 100 })).data
  return projectList.find(({ infoId }: typeof gate) => infoId === gate.infoId)
}
const due = async () =>
  (await as('sbshenbao')('/safeProduction/riskEliminateReport/indexPageStatistic')).data.nowDayNoCheckNum

test('one check-in a day, which counts on the home; deleting it frees the day', async () => {
  const before = await due()
  const { entity } = await checkIn('sbshenbao')
  expect(await due()).toBe(before - 1)
  expect((await checkIn('sbshenbao')).status).not.toBe('success')
  // The other account may not delete the check, so the day stays taken until its maker does so.
  expect((await as('sbtongshi')(`${folder}/delete`, { ids: entity.id })).success).toBe(false)
  await as('sbshenbao')(`${folder}/delete`, { ids: entity.id })
  expect((await checkIn('sbshenbao')).status).toBe('success')
})

// The two cases take different paths through `dutiesOf`. A check by the colleague covers both
// accounts; one by the giver covers only himself, and the colleague sees it because nothing is
// owed any more.
test.each(['sbshenbao', 'sbtongshi'])('a handed check-in is done for both when %s makes it', async (first) => {
  // The place is not the colleague's own, so the entry found later can come only from the
  // assignment.
  expect(await entryOf('sbtongshi')).toBeUndefined()
  const assignment = { ...gate, handlePerson: '2003', dispatchTime: dayText() }
  await as('sbshenbao')(`${folder}Dispatch/saveCheckDispatch`, {}, assignment)
  expect((await entryOf('sbtongshi')).checkDispatchId).toBeDefined()
  const { entity } = await checkIn(first)
  for (const loginName of ['sbshenbao', 'sbtongshi']) {
    expect((await entryOf(loginName)).checkId).toBe(entity.id)
    expect((await checkIn(loginName)).status).not.toBe('success')
  }
})
