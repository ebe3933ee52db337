import type { Coordinates, Path } from '@/map/geometry'
import { pipeService, type GridPoint } from '@/net/pipeService'
import { changed, takeStep } from '@/net/steps'
import { sendEdit, type Edit } from './editRequests'
import { presentEdit, presentFeature, readWhole } from './presentEdit'
import { entriesOf, isSameFeature, pathOf, placeOf, tables, type FacilityEntry } from './entries'

/** What became of a correction whose answer was lost: the feature itself tells, or else the user's own log. */

export const isAt = ([x = NaN, y = NaN]: Coordinates = [], [atX = NaN, atY = NaN]: Coordinates = []) =>
  Math.hypot(x - atX, y - atY) < 0.01

/** Whether a shape begins and ends like this path. */
export function hasEnds(wkt: string, ends: Path = []) {
  const path = pathOf(wkt)
  return isAt(path[0], ends[0]) && isAt(path.at(-1), ends.at(-1))
}

const areEqual = (stored: string, sent: unknown) => stored === String(sent) || Number(stored) === Number(sent)

/** Whether a feature is as the edit makes it. A value for which the answer has no column tells nothing. */
export function isMade({ by, request }: Edit, { isPoint, path }: FacilityEntry) {
  if (by === 'movePoint') return (now: FacilityEntry) => isAt(now.path[0], [request.x, request.y])

  const { width, height, ...sent }: Record<string, unknown> = { ...request }
  const table = sent.newLayer ?? sent.tableName ?? sent.layerName
  // A line that was turned has other heights at its ends, too.
  const isTurned = !isPoint && sent.flow === 1
  const values = Object.entries({ ...sent, ...(table === tables.pipe ? { d_s: width } : { width, height }) })
  return (now: FacilityEntry) => {
    const stored = Object.fromEntries(now.fieldDetails.map(({ fieldName, value }) => [fieldName, value]))
    const isStored = ([name, value]: [string, unknown]) =>
      value === undefined || stored[name] === undefined || areEqual(stored[name], value)
    return now.originTableName === table && (isTurned ? isAt(now.path[0], path.at(-1)) : values.every(isStored))
  }
}

const featuresAt = async ({ x, y }: GridPoint, bufferDistance = 1) =>
  entriesOf(await pipeService.queryPipeByPoint({ x, y, bufferDistance }))

/** In metres. A colleague may have moved a feature a little. */
const usualMove = 10

/** Ids repeat across tables, and several charts may hold a feature under one number. */
export function findFeature(entry: FacilityEntry, found: FacilityEntry[]) {
  const same = found.filter(isSameFeature(entry))
  const fields = ['objectId', 'originTableName', 'schame'] as const
  return same.find((one) => fields.every((field) => [undefined, entry[field]].includes(one[field]))) ?? same[0]
}

/** Nothing for a feature without a place, by which it could be found. */
function lookUp(entry: FacilityEntry) {
  const place = placeOf({ path: pathOf(entry.wkt) })
  const find = async (at: GridPoint) => findFeature(entry, await featuresAt(at, usualMove))
  // His own move may have been stored though its answer was lost.
  return place && (async () => (await find(place)) ?? (entry.isPoint ? find(placeOf(entry) ?? place) : undefined))
}

/**
 * Whether the user has added or deleted a feature of each of these shapes since then. Only its latest step counts: a
 * feature that was deleted may have been brought back.
 */
export async function isLogged(operate: '新增' | '删除', shapes: Path[], since: string): Promise<true | undefined> {
  const steps = ((await pipeService.getOperateFacilityBySelf()) ?? []).flatMap(({ details }) => details.at(-1) ?? [])
  const found = steps.filter((step) => step.operate === operate && step.operateTime >= since)
  return shapes.every((shape) => found.some(({ wkt }) => hasEnds(wkt, shape))) || undefined
}

/** Whether the user has deleted these features since then, and not others of the same shape. */
export async function areDeleted(entries: FacilityEntry[], since: string): Promise<true | undefined> {
  const shapes = entries.map(({ path }) => path)
  if (!(await isLogged('删除', shapes, since))) return undefined
  const isThere = async (entry: FacilityEntry) => (await featuresAt(placeOf(entry)!)).some(isSameFeature(entry))
  return !(await Promise.all(entries.map(isThere))).includes(true) || undefined
}

/** The point that the user has added at a place since then. */
export async function findAdded({ x, y, tableName }: GridPoint & { tableName: string }, since: string) {
  if (!(await isLogged('新增', [[[x, y]]], since))) return undefined
  const points = (await featuresAt({ x, y })).filter(
    ({ path, originTableName }) => isAt(path[0], [x, y]) && originTableName === tableName,
  )
  const [latest] = points.sort((one, other) => Number(other.objectId) - Number(one.objectId))
  return latest && { usid: latest.usid ?? '', objectId: latest.objectId ?? '' }
}

/** Sends a correction of a feature, and goes on when it was made, though its answer was lost. */
export function takeEdit(edit: Edit, entry: FacilityEntry): Promise<unknown> {
  const before = { ...entry, path: pathOf(entry.wkt) }
  const isDeletion = 'change' in edit.request && edit.request.change === 3
  const place = edit.by === 'movePoint' ? edit.request : placeOf(entry)
  const read = async () => place && (await featuresAt(place)).find(isSameFeature(entry))
  return takeStep<unknown>({
    run: () => sendEdit(edit),
    find: isDeletion ? (since) => areDeleted([before], since) : changed(before, read, isMade(edit, before)),
  })
}

/** Saves what the user has changed of an entry, over what colleagues have made of the feature. */
export async function saveEdit(entry: FacilityEntry, make: (entry: FacilityEntry) => Edit) {
  const read = lookUp(entry)
  if (!read) return takeEdit(make(entry), entry)
  const { edit, now } = await presentEdit(entry, make, read)
  return takeEdit(edit, now)
}

/** The features as they are now, without those that have gone. */
export async function present(entries: FacilityEntry[]): Promise<FacilityEntry[]> {
  const found = await Promise.all(
    entries.map((entry) => {
      const read = lookUp(entry)
      return read ? readWhole(entry, read) : entry
    }),
  )
  return found.filter((entry) => entry !== undefined)
}

/** The features as they are now, for a step that leaves nothing of them: they have to be as the user sees them. */
export const mustBeAsShown = (entries: FacilityEntry[]) =>
  Promise.all(
    entries.map((entry) => {
      const read = lookUp(entry)
      return read ? presentFeature(entry, read) : entry
    }),
  )
