import { endQuery } from '../query/endQuery'
import type { MapNote } from './notes'
import { modeAddNote, modeEditNote } from '../page/modeNumbers'
import { inMode, keepTaps, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    notePlace?: object
    markDetail?: {
      markDetailVisible: boolean
      /** With a place for a new note, or with the notes found at one. */
      open: (x?: number, y?: number, notes?: MapNote[]) => void
      close: () => void
    }
  }
}

export default {
  panels: {
    markDetail: { load: () => import('./MarkDetail.vue') },
    // It has to move the buttons at once: a hasty second tap on "笔记" would end the tool again.
    notePlace: { load: () => import('./NotePlace.vue'), loadWith: ['map'] },
  },
  modes: [
    {
      mode: modeAddNote,
      // It belongs under the crosshair.
      tap: keepTaps,
      end(page, keepDetail) {
        endQuery(page, keepDetail)
        toIdle(page)
        page.markCtrlVisible = page.showMark = false
      },
    },
    {
      mode: modeEditNote,
      tap: (page, { mapPoint }) => void page.showMarkDetail(mapPoint.x, mapPoint.y),
      end: toIdle,
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 70,
      label: '笔记',
      icon: 'biaozhu',
      run: (page) => page.operateMark(),
      shown: (page) => page.isExecutionMode,
      modes: [modeAddNote, modeEditNote],
    },
    {
      column: 'sub',
      order: 30,
      label: '增加',
      icon: 'jia',
      run: (page) => page.addMarkSelect(),
      shown: inMode(modeAddNote, modeEditNote),
      modes: [modeAddNote],
    },
    {
      column: 'sub',
      order: 40,
      label: '修改',
      icon: 'bianji',
      run: (page) => page.checkMarkSelect(),
      shown: inMode(modeAddNote, modeEditNote),
      modes: [modeEditNote],
    },
  ],
  crossHair: (page) => page.showMark,
} satisfies Declaration
