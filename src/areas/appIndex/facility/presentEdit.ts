import type { Coordinates } from '@/map/geometry'
import { asShown, createEdit, outdated, readNow, tracePatience } from '@/net/presentRecord'
import { dropsHookUps, inTable, type Edit } from './editRequests'
import { entryOf, type FacilityEntry } from './entries'

/* Several people correct the same features. What they send holds whole groups of attributes, also unchanged ones. */

type Read = () => Promise<FacilityEntry | undefined>
const what = '设施'

/** The feature as it was listed, whatever has been typed since. */
export function listedOf({ fieldDetails, wkt, schame, primaryField, aliasName, originTableName }: FacilityEntry) {
  return entryOf({ fieldDetails, wkt, schame, primaryField }, { aliasName, tableName: originTableName })
}

/** The feature as it is `now`. What that answer leaves out is as it was `listed`. */
function completed(now: FacilityEntry, listed: FacilityEntry) {
  const told = new Set(now.fieldDetails.map(({ key }) => key))
  // In another table the id may be that of another feature.
  if (now.originTableName !== listed.originTableName) told.add('图层对象id')
  const untold = listed.fieldDetails.filter(({ key }) => !told.has(key))
  return listedOf({ ...now, fieldDetails: [...untold, ...now.fieldDetails] })
}

/** For whoever goes on with the feature that `read` answers, in place of the listed one. */
export async function readWhole(listed: FacilityEntry, read: Read) {
  const now = await read()
  return now && completed(now, listed)
}

type Request = Record<string, unknown>

/** Two kinds in one word. Each counts by itself, so that one user's does not take off another's. */
const bothKinds = '涌边倒虹管'
const kindsApart = ({ request }: Edit): Request =>
  'pipeType' in request && request.pipeType === bothKinds ? { ...request, pipeType: '倒虹管,涌边管' } : { ...request }
const kindsJoined = (request: Request): Request =>
  String(request.pipeType).includes(',') ? { ...request, pipeType: bothKinds } : request

const distance = ([x = 0, y = 0]: Coordinates = [], [atX = 0, atY = 0]: Coordinates = []) =>
  Math.hypot(x - atX, y - atY)
/** Also when a colleague has moved one of its wells a little. */
const isTurned = ({ isPoint, path: [start] }: FacilityEntry, { path }: FacilityEntry) =>
  !isPoint && distance(path.at(-1), start) < distance(path[0], start)

/** Whether an edit of the feature as it was `listed` would do something else to the one that is there now. */
function isOvertaken(entry: FacilityEntry, { request }: Edit, listed: FacilityEntry, now: FacilityEntry) {
  // His own change of the type may have been stored though its answer was lost.
  const wanted = 'newLayer' in request ? request.newLayer : undefined
  if (now.originTableName !== listed.originTableName && now.originTableName !== wanted) return true
  const isReversal = 'flow' in request && request.flow === 1
  const hasNewHeights = entry.beg_h !== listed.beg_h || entry.end_h !== listed.end_h
  if ((isReversal || hasNewHeights) && isTurned(listed, now)) return true
  // Nobody has asked him about the drainage units that the well has got meanwhile.
  const isRetyped = entry.pipeType !== listed.pipeType || entry.tableName !== listed.tableName
  return isRetyped && !dropsHookUps(entry) && dropsHookUps({ ...entry, fieldDetails: now.fieldDetails })
}

/** Kept with the copy that the user types into, for as long as he tries to save it. */
const drafts = new WeakMap<FacilityEntry, ReturnType<typeof createEdit<Request>>>()

/**
 * What to send for an edited entry: the user's own changes over the feature as `read` answers it. Rejects when that has
 * become another, so that he has to look again.
 */
export async function presentEdit(entry: FacilityEntry, make: (entry: FacilityEntry) => Edit, read: Read) {
  const [edit, listed] = [make(entry), listedOf(entry)]
  const now = await readNow(read, what, tracePatience)
  if (isOvertaken(entry, edit, listed, now)) throw outdated(what)

  const pictureOf = (one: FacilityEntry) => kindsApart(make(inTable(one, entry.tableName)))
  const draft = drafts.get(entry) ?? createEdit<Request>({ lists: ['pipeType'] })
  if (!drafts.has(entry)) draft.begin(pictureOf(listed))
  drafts.set(entry, draft)
  const request = kindsJoined(await draft.over(kindsApart(edit), async () => pictureOf(completed(now, listed))))
  return { edit: { ...edit, request } as Edit, now }
}

/** The feature for a step that is about all of it: it has to be as the user sees it. */
export function presentFeature(entry: FacilityEntry, read: Read) {
  // Other answers may tell more of a feature, and write its shape in another way.
  const told = new Set(entry.fieldDetails.map(({ key }) => key))
  function judged(one: FacilityEntry) {
    const fieldDetails = one.fieldDetails.filter(({ key }) => told.has(key))
    return { ...listedOf({ ...one, fieldDetails }), fieldDetails: [], wkt: '', primaryField: '' }
  }
  return asShown(entry, () => readWhole(entry, read), judged, what, tracePatience)
}
