import type { GridPoint } from '../../src/net/pipeTypes'
import { Refusal } from '../handler'
import { addressAt, addressText } from './addresses'
import { deletedBetween, edits, newEdit, type Change, type Editor } from './editLog'
import { followed, isLine, registered, reversed, tables, type Chart, type Feature, type Table } from './features'
import { captionOf, editedColumns, keptColumns } from './fields'
import { areJoined, network, newObjectId } from './network'
import { between } from './shapes'

/** What came with a request. Only what people may edit is taken from it. */
type Request = Record<string, unknown>

/** Puts features in the place of others. */
function exchange(changes: Change[]) {
  const replaced = new Map(changes.flatMap(({ before, after }) => (before ? [[before, after] as const] : [])))
  if ([...replaced.keys()].some((feature) => !network.value.includes(feature))) {
    throw new Refusal('设施已被修改，请重新查询')
  }
  network.value = [
    ...network.value.flatMap((feature) => (replaced.has(feature) ? (replaced.get(feature) ?? []) : feature)),
    ...changes.flatMap(({ before, after }) => (!before && after ? after : [])),
  ]
}

/** The only way in which the network changes: what is written here is seen by everybody, and logged. */
function write(editor: Editor, remark: string, changes: Change[]) {
  exchange(changes)
  edits.value.push(newEdit(editor, remark, changes))
}

const named = ({ table, fields }: Feature) => `${tables[table]}${fields.usid}`

function tableCalled(name: unknown, line: boolean): Table {
  // A hidden connection is a pipe point.
  const table = name === '其他' ? 'PS_DIR_POINT_ZY' : (String(name) as Table)
  if (!Object.hasOwn(tables, table) || isLine({ table }) !== line) throw new Refusal('不支持该设施类型')
  return table
}

function coordinatesOf({ x, y }: { x: number | string; y: number | string }) {
  const at = [Number.parseFloat(String(x)), Number.parseFloat(String(y))]
  if (!at.every(Number.isFinite)) throw new Refusal('坐标不能为空')
  return at
}

function add(editor: Editor, feature: Feature): Feature {
  const added = registered(feature, newObjectId())
  write(editor, `新增${named(added)}`, [{ after: added }])
  return added
}

interface NewFeature {
  tableName: unknown
  schame: Chart
  request: Request
}

export function addPoint(editor: Editor, { tableName, schame, request }: NewFeature, at: GridPoint): Feature {
  const table = tableCalled(tableName, false)
  return add(editor, { table, schame, path: [coordinatesOf(at)], fields: editedColumns(table, request) })
}

/** Joins two points of the network, named by their numbers, by a line along the flow. */
export function addLine(
  editor: Editor,
  { tableName, schame, request }: NewFeature,
  { from, to }: { from: string; to: string },
): Feature {
  const table = tableCalled(tableName, true)
  const [start, end] = [from, to].map((usid) =>
    network.value.find((other) => other.schame !== 'standard' && !isLine(other) && other.fields.usid === usid),
  )
  if (!start || !end || start === end) throw new Refusal('请选择管线的起点和终点')
  const fields = { start_usid: from, end_usid: to, ...editedColumns(table, request) }
  return add(editor, { table, schame, path: [start.path[0]!, end.path[0]!], fields })
}

/** Corrects columns, the kind of a feature, or the direction in which a line runs. */
export function changeFeature(
  editor: Editor,
  feature: Feature,
  request: Request,
  { tableName = feature.table, turned = false }: { tableName?: unknown; turned?: boolean } = {},
): Feature {
  const table = tableCalled(tableName, isLine(feature))
  const { fields, ...rest } = turned ? reversed(feature) : feature
  const kept = table === feature.table ? fields : keptColumns(fields)
  const after: Feature = { ...rest, table, fields: { ...kept, ...editedColumns(table, request) } }
  const words = [
    ...(table === feature.table ? [] : [`改为${tables[table]}`]),
    ...(turned ? ['流向反转'] : []),
    ...Object.keys(after.fields)
      .filter((column) => after.fields[column] !== (fields[column] ?? ''))
      .map((column) => `${captionOf(table, column)}由${fields[column] || '空'}改为${after.fields[column] || '空'}`),
  ]
  if (!words.length) return feature
  write(editor, `${named(feature)}：${words.join('，')}`, [{ before: feature, after }])
  return after
}

/** Moves a point of the network, and with it the ends of its lines. */
export function moveFeature(editor: Editor, feature: Feature, to: GridPoint, addr?: string): Feature {
  if (isLine(feature)) throw new Refusal('只能移动管点')
  const at = coordinatesOf(to)
  const place = { x: at[0]!, y: at[1]! }
  const { usid = '' } = feature.fields
  const road = addressAt(place)?.street ?? ''
  const after = { ...feature, path: [at], fields: { ...feature.fields, road, addr: addr || addressText(place) } }
  const lines = network.value
    .filter((other) => isLine(other) && areJoined(feature, other))
    .map((before) => ({ before, after: followed(before, usid, at) }))
    .filter((line) => line.before !== line.after)
  const metres = between(feature.path[0]!, at).toFixed(1)
  write(editor, `${named(feature)}：移动${metres}米`, [{ before: feature, after }, ...lines])
  return after
}

/** Lines stay when the point at their end goes: the trace then ends there. */
export const removeFeature = (editor: Editor, feature: Feature) =>
  write(editor, `删除${named(feature)}`, [{ before: feature }])

/** Brings a deleted feature back. */
export function restoreFeature(editor: Editor, table: string, objectid: string | number): Feature {
  const isMeant = (other: Feature) => other.table === table && other.fields.objectid === String(objectid)
  const lost = deletedBetween('', '9').find(isMeant)
  if (!lost) throw new Refusal('该设施未被删除或已还原')
  write(editor, `还原${named(lost)}`, [{ after: lost }])
  return lost
}

/** Undoes somebody's latest correction, as if it had never been made, and answers the feature as it is again. */
export function takeBack({ id }: Editor): Feature {
  const last = edits.value.findLast(({ editor, approved }) => editor.id === id && !approved)
  if (!last) throw new Refusal('没有可以撤回的修改')
  exchange(last.changes.map(({ before, after }) => ({ before: after, after: before })))
  edits.value = edits.value.filter((edit) => edit !== last)
  const [{ before, after } = {}] = last.changes
  return (before ?? after)!
}
