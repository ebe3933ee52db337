/*
 * Declares the trace tool for the map page: its panel, loaded on demand, its mode, its button and
 * the action behind the button. The action hands `page.reset` a callback that sets the mode before
 * it asks for the panel.
 */
import { modeTrace } from '../page/modeNumbers'
import { keepTaps, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    pipeTrace?: { open: () => void; reset: () => void }
  }
  interface PageActions {
    /** The tool "追溯". */
    pipeTrace: () => void
  }
}

export default {
  panels: { pipeTrace: { load: () => import('./PipeTrace.vue') } },
  modes: [
    {
      mode: modeTrace,
      tap: keepTaps,
      end(page) {
        // The panel may be absent when the mode ends, hence the optional call.
        page.panels.pipeTrace?.reset()
        toIdle(page)
      },
    },
  ],
  buttons: [
    {
      column: 'map',
      order: 50,
      label: '追溯',
      icon: 'suyuan',
      run: (page) => page.pipeTrace(),
      shown: (page) => page.isExecutionMode,
      modes: [modeTrace],
    },
  ],
  actions: (page) => ({
    pipeTrace: () =>
      void page.reset(() => {
        page.mode = modeTrace
        void page.withPanel('pipeTrace', (panel) => panel.open())
      }),
  }),
} satisfies Declaration
