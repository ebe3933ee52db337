import { gridCoordService, type MapNote, type NoteText } from '@/net/gridCoordService'
import type { GridPoint } from '@/net/pipeTypes'
import { dataOrRefusal } from '@/net/requestFailure'
import { createSteps, takeStep } from '@/net/steps'

type Stored = Pick<MapNote, 'spotNo'> & { objectid?: number }

/** In metres: notes have their place to the centimetre. */
const tolerance = 0.1

const notesAt = async ({ x, y }: GridPoint) =>
  dataOrRefusal(await gridCoordService.queryMarkInChart({ x, y, bufferDistance: tolerance })) ?? []

/** The server has nothing where a text is empty. */
const saysTheSame = (note: MapNote, text: NoteText) =>
  note.problemtype === text.type &&
  (['mark', 'problem', 'spot', 'address'] as const).every((field) => (note[field] ?? '') === text[field])

/** A note that is being written. */
export function createNewNote() {
  const steps = createSteps()
  /** Notes bear no time. One that did not lie there when the form was opened, and says the same, is the user's own. */
  let others = Promise.resolve<MapNote[]>([])

  return {
    /** The user has chosen where it belongs. */
    place(place: GridPoint) {
      others = notesAt(place)
      others.catch((error: unknown) => console.error('[失败]查询标注', error))
    },
    /** Stores it once, however often it is called. Answers the number that its photos are stored under. */
    async save(text: NoteText & GridPoint): Promise<string> {
      const before = others
      const { spotNo } = await steps.take<Stored>('note', {
        entered: text,
        run: async () => ({ spotNo: dataOrRefusal(await gridCoordService.addMarkInChart(text)).SPOTNO }),
        async find() {
          const known = (await before).map(({ objectid }) => objectid)
          return (await notesAt(text)).find((note) => !known.includes(note.objectid) && saysTheSame(note, text))
        },
        // Only a note that was found has its `objectid`. After an answered save the form takes no more changes.
        update: async ({ objectid, spotNo }) =>
          objectid && dataOrRefusal(await gridCoordService.editMarkInChart({ ...text, objectid, spotNo })),
      })
      return spotNo
    },
  }
}

/** As it lies on the map now. */
export const present = async (note: MapNote) => (await notesAt(note)).find(({ objectid }) => objectid === note.objectid)

/** Changes a note. One that says the same already needs no second try. */
export const changeNote = (note: MapNote, text: NoteText) =>
  takeStep({
    async run() {
      const { objectid, spotNo } = note
      dataOrRefusal(await gridCoordService.editMarkInChart({ ...text, objectid, spotNo }))
      return true
    },
    async find() {
      const now = await present(note)
      return (now && saysTheSame(now, text)) || undefined
    },
  })

export const deleteNote = (note: MapNote) =>
  takeStep({
    async run() {
      dataOrRefusal(await gridCoordService.deleteMarkInChart({ objectids: JSON.stringify([note.objectid]) }))
      return true
    },
    find: async () => !(await present(note)) || undefined,
  })
