/*
 * Serves the reception of drain lines: it finds them near a point or inside an outline, lets
 * permitted accounts receive them or add a line drawn by hand, and reports lengths and a log. What
 * has been received stands in `receptions.value`, which submitting appends to and deleting
 * filters. Planned lines come from the network and count as received once their `usid` is found
 * there. Loading the module also registers a count of the metres still waiting.
 */
import type { Path } from '../../../src/map/geometry'
import type { FoundLines, ReceivedLine, ReceptionLine, ReceptionStats } from '../../../src/net/pipe/reception'
import type { Account } from '../../accounts'
import { registered, type Feature } from '../../city/features'
import { featuresOf, newObjectId } from '../../city/network'
import { branchAt, placeIn } from '../../city/places'
import { inside, near } from '../../city/queries'
import { isDrain, metresOf, receivedLengths, receivedLines, receptions } from '../../city/receptions'
import { distance, wktOf } from '../../city/shapes'
import { timeText } from '../../clock'
import { Refusal, takes, type Call, type Handler, type Handlers } from '../../handler'
import { unitName } from '../../organisation'
import { pageOf } from '../../paging'
import { countInBacklog } from '../appHome/backlog'
import { withRight } from './rights'

const byReceiver = (handler: Handler) => takes.get(withRight(['pipe-handover'], handler))

/**
 * Built anew for each request, as the receptions change between them. Callers that loop fetch it
 * once beforehand.
 */
const receptionsByNumber = () => new Map(receptions.value.map((one) => [one.line.fields.usid, one]))
const receptionsOf = ({ user }: Call) => receptions.value.filter(({ receiver }) => receiver === user.id)

/**
 * Turns lines into rows for the client, one to one and in the same order, which the log below
 * relies on.
 */
function recordsOf(lines: Feature[]): ReceptionLine[] {
  const received = receptionsByNumber()
  return lines.map((line) => {
    // Width and height step in only if `d_s` is missing: 400 and 600 give "400×600". A drawn line
    // without a size holds an empty `d_s`, which stays empty. The stored length of a reception
    // goes before the measured one, since for drawn lines it was entered by the user.
    const { usid = '', work_id = '', sort = '', d_s, width, height } = line.fields
    return {
      usid,
      workId: work_id,
      wkt: wktOf(line.path),
      ds: d_s ?? `${width}×${height}`,
      length: received.get(usid)?.length ?? metresOf(line),
      isReceived: received.has(usid) ? 1 : 0,
      originalLayerName: line.table,
      facilityType: line.table === 'PS_PIPE_ZY' ? '管线' : '沟渠',
      sort,
    }
  })
}

/** The lines of the user's branch; for all others, those of the whole city. */
function plannedFor({ department }: Account) {
  // The part before the first " / " decides. If it ends in 分公司, a line belongs to the branch in
  // which its first point lies; a line without points is looked up at 0, 0.
  const [company = ''] = unitName(department).split(' / ')
  return featuresOf()
    .filter(isDrain)
    .filter(({ path: [[x = 0, y = 0] = []] }) => !company.endsWith('分公司') || branchAt({ x, y }) === company)
}
const totalMetres = (lines: Feature[]) => lines.reduce((sum, line) => sum + metresOf(line), 0)

// In kilometres, like the statistics that the row leads to.
countInBacklog((user) => {
  // Receptions by anybody count here, so a line that a colleague has received no longer waits.
  // 1234 metres become 1.2.
  const received = receptionsByNumber()
  const waiting = plannedFor(user).filter(({ fields }) => !received.has(fields.usid))
  return { preSpotLineLength: Number((totalMetres(waiting) / 1000).toFixed(1)) }
})

const maxInBox = 1000

function readPath(json: string): Path {
  try {
    const path = JSON.parse(json) as Path
    // A line needs two points or more, with real numbers and not numeric strings. The test stands
    // inside the `try` because text such as `null` parses well and throws only here.
    if (path.length > 1 && path.every(([x, y]) => Number.isFinite(x) && Number.isFinite(y))) return path
  } catch {
    // Refused below, like any other text that is no line.
  }
  throw new Refusal('管线坐标无效')
}

export const receptionServices: Handlers = {
  '/vrek/pipeReception/getPipeLineForReceptionByPoint': takes.get(({ params }): FoundLines => {
    const [point, metres] = [placeIn(params), Number(params.bufferDistance)]
    // The extra lines that were received are searched separately and follow those from `near`; a
    // line exactly at the limit is included.
    const extra = receivedLines(true).filter(({ path }) => distance(point, path) <= metres)
    return { records: recordsOf([...near(point, metres).filter(isDrain), ...extra]) }
  }),
  '/vrek/pipeReception/getPipeLineForReceptionByWkt': takes.get(({ params }): FoundLines => {
    const lines = inside(params.wkt).filter(isDrain)
    // Counted after the filter for drains, so 1000 drains give no message and 1001 do.
    const message = lines.length > maxInBox ? `范围过大，仅返回前${maxInBox}条管线` : undefined
    return { records: recordsOf(lines.slice(0, maxInBox)), message }
  }),

  '/vrek/pipeReception/submitPipeReception': byReceiver(({ user, params: { usid, manageType } }) => {
    if (!['市出资', '区出资'].includes(manageType)) throw new Refusal('请选择管养类型')
    const drains = new Map(
      featuresOf()
        .filter(isDrain)
        .map((line) => [line.fields.usid, line]),
    )
    // Taken once, before anything is added, so it cannot reveal a number that is repeated within
    // the same request.
    const received = receptionsByNumber()
    // The set drops such repeats. One unknown or received number throws before the push below, so
    // a request is stored as a whole or not at all.
    const added = [...new Set(JSON.parse(usid) as string[])].map((number) => {
      const line = drains.get(number)
      if (!line || received.has(number)) throw new Refusal(`管线${number}不存在或已被接收`)
      return { line, length: metresOf(line), manageType, receiver: user.id, time: timeText() }
    })
    receptions.value.push(...added)
  }),
  '/vrek/pipeReception/receiveExtraPipeLine': byReceiver(({ user, params }) => {
    const length = Number(params.length)
    // Written as a negation so that NaN, from a missing or unreadable length, is refused as well.
    if (!(length > 0)) throw new Refusal('设施长度必须大于0')
    const table = params.facilityType === '管线' ? 'PS_PIPE_ZY' : 'PS_CANAL_ZY'
    // Here `wkt` carries a JSON list of points. `readPath` refuses a bad one before an object id
    // is drawn.
    const drawn: Feature = { table, schame: 'default', path: readPath(params.wkt), fields: { d_s: params.ds ?? '' } }
    const line = registered(drawn, newObjectId())
    receptions.value.push({ line, length, manageType: '', receiver: user.id, time: timeText() })
  }),
  '/vrek/pipeReception/deleteReceivedPipe': byReceiver(({ params }) => {
    const reception = receptionsByNumber().get(params.usid)
    if (!reception) throw new Refusal('该管线尚未接收')
    // Compares the objects themselves, so exactly the reception found above goes.
    receptions.value = receptions.value.filter((other) => other !== reception)
  }),

  '/vrek/pipeReception/getReceptionStatsByUser': takes.get((call): ReceptionStats => {
    const [org1 = '', org2 = ''] = unitName(call.user.department).split(' / ')
    // Received lengths cover this user's own receptions, while the planned length covers the whole
    // branch or city.
    const { city, district, extra } = receivedLengths(receptionsOf(call))
    return {
      plannedReceiveLength: totalMetres(plannedFor(call.user)),
      receivedLength: city,
      receivedLength_district: district,
      extraReceivedLength: extra,
      org1,
      org2,
    }
  }),
  '/vrek/receiveLog/pipeReceiveLogList': takes.get((call) => {
    // New receptions are appended, so reversing puts the newest first. The filter in
    // `receptionsOf` has made a new array, and the stored order stays as it is.
    const page = pageOf(receptionsOf(call).reverse(), call.params)
    const lines = recordsOf(page.records.map(({ line }) => line))
    // Pairs each reception with its row by position within the page.
    const records = page.records.map(({ time, manageType }, at): ReceivedLine => ({
      ...lines[at]!,
      receiveTime: time,
      manageType,
    }))
    return { ...page, records }
  }),
}
