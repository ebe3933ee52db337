import { createSaver } from '@/net/createSaver'
import { gridCoordService, type MapNote, type NoteText } from '@/net/gridCoordService'
import { dataOrRefusal } from '@/net/requestFailure'

type Stored = Pick<MapNote, 'spotNo'> & { objectid?: number }

/** In metres: notes have their place to the centimetre. */
const tolerance = 0.1

/** The note at this place that says the same and has no photos yet. */
async function find({ x, y, mark, address }: NoteText): Promise<Stored | undefined> {
  const notes = dataOrRefusal(await gridCoordService.queryMarkInChart({ x, y, bufferDistance: tolerance }))
  return notes?.find((note) => note.mark === mark && (note.address ?? '') === address && !note.files?.length)
}

/** For one new note, whose number its photos are stored under. */
export const createNoteSaver = () =>
  createSaver<NoteText, Stored>({
    save: async (text) => ({ spotNo: dataOrRefusal(await gridCoordService.addMarkInChart(text)).SPOTNO }),
    find,
    // Only a note that was found has its `objectid`. After an answered save the form takes no more changes.
    update: async (text, { objectid, spotNo }) =>
      objectid && dataOrRefusal(await gridCoordService.editMarkInChart({ ...text, objectid, spotNo })),
  })
