// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { accounts, findAccount } from '../../accounts'
import { answer } from '../../answer'
import { featuresOf } from '../../city/network'
import { dayText } from '../../clock'
import { startSession } from '../../sessions'
import { resetSandbox } from '../../state'

/**
 * Each request goes out under this session. A test that needs another user puts a new token here,
 * and the next test starts again with the first account.
 */
let token: string
beforeEach(() => {
  resetSandbox()
  token = startSession(accounts.value[0]!)
})

/** Numbers travel as texts. */
async function ask(path: string, params: Record<string, string | number> = {}) {
  const texts = Object.fromEntries(Object.entries(params).map(([name, value]) => [name, String(value)]))
  const { data, msg } = JSON.parse(
    String((await answer({ path: `/vrek${path}`, params: texts, files: [], token })).body),
  )
  // A refusal comes back as its text instead of being thrown, so tests can compare it like any
  // result.
  return msg || data
}
/**
 * Looked up afresh at each call, so it shows the state after the last request, and undefined once
 * the feature is deleted.
 */
const called = (usid: string) => featuresOf().find(({ fields }) => fields.usid === usid)
const idOf = (usid: string) => called(usid)!.fields.objectid!

test('a pipe that was turned, deleted and brought back is the same again, but for its direction', async () => {
  // The id is taken now, because idOf would fail once the pipe is deleted.
  const pipe = { tableName: 'PS_PIPE_ZY', objectId: idOf('s7') }
  await ask('/pipe2Update/editLineAttribute', { ...pipe, change: 2, flow: 1 })
  const turned = called('s7')
  expect(turned?.fields).toMatchObject({ start_usid: 'S8', end_usid: 'S7' })

  // Both lists are parsed as JSON, so the one without entries must still be sent as '[]'.
  await ask('/pipe3Update/batchDeleteData', { pipeIds: `[${pipe.objectId}]`, canalIds: '[]' })
  expect(called('s7')).toBeUndefined()
  const [group] = await ask('/pipe2Update/getDeleteFetureInfos', { startDate: '2000-01-01', endDate: '9999-01-01' })
  const lost = group.details.find(({ objectid }: { objectid: string }) => objectid === pipe.objectId)
  // The end is read from the path as it lay at the deletion, so this is the end after the turn.
  expect(lost.detalls).toContainEqual({ aliasName: '终点坐标x', ex: 42880 })
  await ask('/pipe2Update/renewFeture', { layerName: group.layerName, guid: lost.guid, objectid: lost.objectid })
  expect(called('s7')).toEqual(turned)
  // Turning, deleting and bringing back give one entry each, all gathered under the same pipe.
  expect(await ask('/pipeEditLog/getOwnerOperateLogsInfo')).toMatchObject([{ guid: 'CU-s7', details: { length: 3 } }])
})

test('a pump well takes its flow for what it lifts', async () => {
  const well = { tableName: 'PS_WELL_ZY', objectId: idOf('S13') }
  // The same change and flow as for the pipe above. Here they must end as a plain value, with no
  // ends given to the well.
  await ask('/pipe2Update/editPointAttribute', { ...well, change: 2, flow: 1 })
  expect(called('S13')?.fields).toMatchObject({ flow: '1', usid: 'S13' })
  expect(called('S13')?.fields).not.toHaveProperty('start_usid')
})

test('the slice around a point is hung on a well, once, and taken off', async () => {
  const slice = await ask('/pipeDailyStats/getPolygonByPoint', { x: 42850, y: 30240 })
  expect(slice).toMatchObject({ name: '乙单元', rings: expect.stringContaining('POLYGON') })
  // Outside all slices the answer is null, not a refusal.
  expect(await ask('/pipeDailyStats/getPolygonByPoint', { x: 42850, y: 30100 })).toBeNull()

  const well = { wellId: idOf('JS1'), layer: 'PS_WELL_ZY' }
  const hung = async () => (await ask('/recipientsRlt/queryBothRlt', well)).map(({ name }: { name: string }) => name)
  const hang = () => ask('/recipientsRlt/saveBothRlt', { ...well, unitCuuid: slice.cuuid })
  await hang()
  // Sent twice on purpose: the second must not add the unit again. The first name expected below
  // belongs to the well from the start.
  await hang()
  expect(await hung()).toEqual(['甲单元', '乙单元'])
  await ask('/recipientsRlt/deleteBothRlt', { ...well, unitCuuid: slice.cuuid })
  expect(await hung()).toEqual(['甲单元'])
})

test('a well that is no connection any more loses its units, and only editors may say so', async () => {
  // The height goes along to show that a number which is already stored makes no correction: the
  // remark expected below names just the type.
  const edit = { tableName: 'PS_WELL_ZY', objectId: idOf('JS1'), change: 2, subtype: '检查井', bottom_h: 6.5 }
  const editor = token
  // An account that may log in but not edit. The refusal must leave the well alone, or the edit
  // after it would find nothing to change.
  token = startSession(findAccount('guanwangkan')!)
  expect(await ask('/pipe2Update/editPointAttribute', edit)).toBe('没有操作权限')
  token = editor
  await ask('/pipe2Update/editPointAttribute', edit)
  expect(await ask('/recipientsRlt/queryBothRlt', { wellId: edit.objectId, layer: edit.tableName })).toEqual([])
  const log = await ask('/pipeEditLog/appQueryChartLog', { time: dayText(), pageNo: 1, pageSize: 10 })
  expect(log.details[0].remark).toBe('窨井JS1：窨井类别由接驳井改为检查井')
})

test('a reception counts everywhere, once, until it is cancelled', async () => {
  const day = { startTime: dayText(), endTime: dayText() }
  // Three statistics that are computed apart. The second is brought to the unit of the others by
  // the factor 1000.
  const counts = async () => [
    (await ask('/pipeReception/getReceptionStatsByUser')).receivedLength_district,
    (await ask('/pipeReception/getReceptionStatistic')).details[0].actualReceivedLength * 1000,
    (await ask('/updateReCheckStat/getPipeLenStatList', day)).records[0].WSPIPERECEIVELEN,
  ]
  const before = await counts()
  const receive = (...usid: string[]) =>
    ask('/pipeReception/submitPipeReception', { usid: JSON.stringify(usid), manageType: '区出资' })
  await receive('s7', 's8')
  // One pipe that is already taken refuses the whole batch, so s9 must not count either.
  expect(await receive('s9', 's7')).toBe('管线s7不存在或已被接收')
  await ask('/pipeReception/deleteReceivedPipe', { usid: 's8' })
  // s7 and s8 add 30 m each and cancelling s8 takes 30 off again, which leaves 30 in each
  // statistic. Rounding removes the traces of floating point.
  expect((await counts()).map((metres, at) => Math.round(metres - before[at]))).toEqual([30, 30, 30])
})

test('the backlog counts the kilometres that nobody has received', async () => {
  token = startSession(findAccount('guanwangyuan')!)
  const waiting = async () => (await ask('/systemIndex/beDealWithOrderStat')).preSpotLineLength
  const before = await waiting()
  // Ten pipes of 30 m.
  const usid = JSON.stringify(['s3', 's7', 's8', 's9', 's10', 's11', 'r1', 'r2', 'r3', 'r4'])
  await ask('/pipeReception/submitPipeReception', { usid, manageType: '市出资' })
  // Ten times 30 m are 0.3 km. The comparison allows for floating point.
  expect(await waiting()).toBeCloseTo(before - 0.3)
})
