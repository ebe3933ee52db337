/*
 * Answers the calls that list, add, change and delete notes on the map. The notes themselves live
 * in `mapNotes`, their photos among the stored files, tied to a note by its `spotNo`, so a
 * deletion has to clear both lists.
 */
import type { MapNote } from '../../../src/net/gridCoordService'
import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { mapNotes, spotNoOf } from '../../mapServer/notes'
import { storedFiles } from '../common/files'

type Params = Call['params']

function textOf({ x, y, mark, problem, spot, address, type }: Params) {
  const place = { x: Number(x), y: Number(y) }
  // Missing or unreadable coordinates become NaN and fail here, and so does 0.
  if (!place.x || !place.y) throw new Refusal('标注位置不能为空')
  if (!mark) throw new Refusal('问题类型不能为空')
  return { ...place, mark, problem, spot, address, problemtype: type }
}

function find(objectid: unknown): MapNote {
  const note = mapNotes.value.find((other) => other.objectid === Number(objectid))
  if (!note) throw new Refusal('标注不存在或已被删除')
  return note
}

const filesOf = ({ spotNo }: MapNote) =>
  storedFiles.value.filter(({ bizId, bizType }) => bizId === spotNo && bizType === 'chartMark')

export const noteServices: Handlers = {
  /** The nearest first. */
  '/vrek/pipe2Update/queryMarkInChart': takes.form(({ params: { x, y, bufferDistance } }): MapNote[] => {
    const distance = (note: MapNote) => Math.hypot(note.x - x, note.y - y)
    return mapNotes.value
      .filter((note) => distance(note) <= Number(bufferDistance))
      .toSorted((one, other) => distance(one) - distance(other))
      .map((note) => ({ ...note, files: filesOf(note).map(({ id }) => ({ id })) }))
  }),
  '/vrek/pipe2Update/addMarkInChart': takes.form(({ user, params }) => {
    // One above the highest number in use, or 1 when there are no notes. After 1, 2 and 5 comes 6;
    // once 5 is deleted, the next is 3.
    const objectid = Math.max(0, ...mapNotes.value.map((note) => note.objectid)) + 1
    const spotNo = spotNoOf(objectid)
    mapNotes.value.push({ objectid, spotNo, operater: user.name, ...textOf(params) })
    return { SPOTNO: spotNo }
  }),
  '/vrek/pipe2Update/editMarkInChart': takes.form(
    ({ params }) => void Object.assign(find(params.objectid), textOf(params)),
  ),
  '/vrek/pipe2Update/deleteMarkInChart': takes.form(({ params }) => {
    // An unknown number makes `find` throw before anything is deleted, so the call removes all the
    // notes it names or none.
    const gone = (JSON.parse(params.objectids) as number[]).map(find)
    // The next note may get the number of the last one, and would show its photos.
    const photos = gone.flatMap(filesOf)
    storedFiles.value = storedFiles.value.filter((file) => !photos.includes(file))
    mapNotes.value = mapNotes.value.filter((note) => !gone.includes(note))
  }),
}
