/*
 * Declares to the page what the problem check adds to it. The module and its button both call
 * showProblemList, which switches the mode and then fills the list panel; free taps go to
 * findProblem instead. Drawn problems are removed through the event bus, with draw set to false.
 */
import { nextTick } from 'vue'
import { eventBus } from '@/shell/eventBus'
import type { PipeFeatureGroup } from '@/net/pipeTypes'
import type { ProblemPoint } from '@/net/problemPointService'
import { findProblem } from './findProblem'
import { modeProblemPointCheck } from '../page/modeNumbers'
import { inModule, toIdle, type Declaration } from '../page/panels'

/**
 * Merged into the shared interfaces, so page.panels and page.showProblemList are type-checked
 * wherever they are used.
 */
declare module '../page/panels' {
  interface Panels {
    problemPointCheck?: {
      init: () => void
      setDetailData: (id: string | number) => void
      /** Review states, such as "0,1,2". */
      filirerProblemMap: (states: string) => void
      tabName: string
      searchForm: { type?: string; status?: string }
    }
    problemEdit?: {
      /**
       * findProblem reads this to ignore taps while a correction is open.
       */
      pageVisible: boolean
      open: (problem: ProblemPoint | undefined, groups: PipeFeatureGroup[]) => void
      close: () => void
    }
  }
  interface PageActions {
    showProblemList: (problem?: { id?: string | number }) => void
  }
}

export default {
  panels: {
    problemPointCheck: {
      load: () => import('./ProblemPointCheck.vue'),
      loadWith: ['problemPointCheck'],
      mode: modeProblemPointCheck,
    },
    problemEdit: { load: () => import('./ProblemEdit.vue') },
  },
  modules: { problemPointCheck: { group: 'execution', title: '问题点复核', open: (page) => page.showProblemList() } },
  modes: [{ mode: modeProblemPointCheck, end: toIdle }],
  buttons: [
    {
      column: 'module',
      order: 10,
      label: '问题 核查',
      icon: 'gantanhao',
      run: (page) => page.showProblemList(),
      shown: inModule('problemPointCheck'),
      modes: [modeProblemPointCheck],
    },
  ],
  actions: (page) => ({
    showProblemList(problem) {
      // Must be asked before toggleMode, while page.mode still tells whether the check was already
      // on. The list then goes back to all three review states and the drawing is removed.
      if (page.mode === modeProblemPointCheck) {
        page.panels.problemPointCheck?.filirerProblemMap('0,1,2')
        eventBus.emit('drawn-promblem-lineAndPoint', { draw: false })
      }
      page.toggleMode(modeProblemPointCheck, async () => {
        // Lets Vue render what the change of mode brought about before the panel is asked for.
        await nextTick()
        // A problem with an id opens its details; without one, the panel starts from its list.
        await page.withPanel('problemPointCheck', (panel) =>
          problem?.id ? panel.setDetailData(problem.id) : panel.init(),
        )
      })
    },
  }),
  beforeModule: () => eventBus.emit('drawn-promblem-lineAndPoint', { draw: false }),
  // Every free tap can be passed on, because findProblem checks the module and the mode itself.
  freeTap: (page, tap) => void findProblem(page, tap),
} satisfies Declaration
