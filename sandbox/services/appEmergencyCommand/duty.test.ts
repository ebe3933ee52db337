/*
 * Checks the duty of a crew from turn-out to stand-down, the handover to a successor and the
 * answer to a dispatch. The phone's side goes through the services, while the desk's side calls
 * the command functions directly. All of it works on shared sandbox state, so every test starts
 * from a reset with a warning running.
 */
import { beforeEach, expect, test } from 'vitest'
import { resetSandbox } from '../../state'
import { as } from '../callerForTests'
import { seedPhotos } from '../common/seedPhotos'
import { videoNoOf } from './cameras'
import { arrive, liftWarning, startWarning } from './command'
import { dispatch } from './dispatch'
import { notices } from './notices'
import { placeNamed } from './places'
import { pointState } from './records'

beforeEach(() => {
  resetSandbox()
  startWarning()
})

/**
 * Both leaders name this same car and camera, which is what makes them clash in the handover test.
 */
const crew = { persons: 4, carCount: 1, equidCount: 1, mainCars: '粤A·D1001', videoNo: videoNoOf(11) }

async function onDuty() {
  const ask = as('biaozhunzu')
  const pointId = placeNamed('安隆市场').oid
  await ask('/emg/turnOutInfo/toTurnOut', {}, { ...crew, pointId, turnOutType: 'normal' })
  const report = (state: string) => {
    // Each report brings a newly seeded photo, whose id goes along as a JSON list.
    const [photo] = seedPhotos({ server: 'emg', bizId: 0, bizType: 'problemreport' })
    return ask('/emg/problemReport/summitProblemReport', {}, { state, uploadFileIds: JSON.stringify([photo!.id]) })
  }
  return { ask, pointId, report, info: async () => (await ask('/emg/turnOutInfo/toGetTurnOutInfo')).data }
}

test('a crew cannot stand down while water stands at its point', async () => {
  const { ask, pointId, report, info } = await onDuty()
  expect(pointState(pointId)).toBe('在路上')
  arrive(2101)
  expect(await info()).toMatchObject({ turnOut: '已出勤未到位', toReportArrival: 1 })
  await report('有积水')
  liftWarning()
  // The warning is already lifted here, yet the crew is refused. Between this call and the
  // accepted one below only the report 已处理 is added.
  expect(await ask('/emg/turnOutInfo/endTurnOut')).toMatchObject({ success: false })
  await report('已处理')
  await ask('/emg/turnOutInfo/endTurnOut')
  expect([(await info()).turnOut, pointState(pointId)]).toEqual(['已结束出勤', '已处理'])
})

test('car and camera of a crew are free for its successor alone', async () => {
  const { ask, pointId, info } = await onDuty()
  const successor = as('jiebanren')
  expect((await successor('/emg/turnOutInfo/toTurnOut', {}, { ...crew, pointId })).msg).toContain('已被其他队伍使用')
  await ask('/emg/toMeet/sendToMeet', {}, { userId: 2102 })
  // The request has just put its notice last in the list, and the successor needs the id from it.
  const { toMeetId } = notices.value.at(-1)!
  expect((await successor('/emg/turnOutInfo/judgeTurnOutVideo', {}, { videoId: 11 })).data).toBe('yes')
  // Naming the handover takes the predecessor's crew out of the comparison, so the same camera
  // that was taken a line earlier is now free.
  expect((await successor('/emg/turnOutInfo/judgeTurnOutVideo', {}, { videoId: 11, toMeetId })).data).toBe('no')
  await successor('/emg/toMeet/toHandleMeet', {}, { ...crew, pointId, toMeetId, result: '出勤' })
  expect((await info()).turnOut).toBe('无需出勤')
  // The last notice goes to the leader who asked, and its opening words are those of an accepted
  // handover.
  expect(notices.value.at(-1)).toMatchObject({ userId: 2101, msg: expect.stringMatching(/^已经/) })
})

test('a dispatch is accepted once, with its code as a text', async () => {
  const { ask, info } = await onDuty()
  const place = placeNamed('东涌小学门前')
  dispatch(2101, place, 'dispatch')
  const accept = () =>
    ask('/emg/dispatchRecords/toHandleDispatch', {}, { ...crew, result: '出勤', type: 'dispatch', pointId: place.oid })
  expect(await accept()).toMatchObject({ success: true, code: '200' })
  expect((await info()).taskName).toBe(place.name)
  // The first answer has removed the dispatch, so the second finds nothing to accept.
  expect((await accept()).success).toBe(false)
})
