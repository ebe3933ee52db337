import { notOpenYet } from '@/appHome/openEntry'
import type { MapPage } from '../mapPage'

/** Notes that people leave at a place of the map. */
export interface NoteTools {
  /** The tool "笔记". */
  operateMark: () => void
  addMarkSelect: () => void
  checkMarkSelect: () => void
  /** Opens the notes at a tapped place. */
  showMarkDetail: (x: number, y: number) => Promise<void>
}

export const noteTools = (_page: MapPage): NoteTools => ({
  operateMark: notOpenYet,
  addMarkSelect: notOpenYet,
  checkMarkSelect: notOpenYet,
  showMarkDetail: async () => notOpenYet(),
})
