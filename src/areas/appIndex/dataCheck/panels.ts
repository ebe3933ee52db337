/*
 * Ties the checking orders into the map page: a panel to raise a question about the data, a panel
 * with the orders, and the buttons that open them. Raising a question toggles a mode of its own,
 * and its circle lives on the page as `distance` and `problemReportWKT`, which the panel gets
 * through `bind`. The orders open in idle mode instead. An order left open when a tool began
 * changes the module button's label, and `waitingWork` offers the way back to it.
 */
import { nextTick } from 'vue'
import type { MapPage } from '../page/mapPage'
import { modeIdle, modeProblemReport } from '../page/modeNumbers'
import { closing, inMode, inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    problemReport?: object
    reviewLog?: {
      /** An order that was open when a tool began. */
      orderWaits: boolean
      showReviewLog: () => void
      closePanel: () => void
      forgetOrder: () => void
    }
  }
  interface PageActions {
    showProblemReport: () => void
    showReviewLog: () => void
  }
}

/**
 * Either right is enough, but in these three modules the button stays hidden even from those who
 * have one.
 */
function raisesQuestions(page: MapPage) {
  const { report, createAndRead } = page.promission.dataCheckOrder
  return (report || createAndRead) && !inModule('unitJudge', 'clearDredge', 'structuralDefects')(page)
}

/**
 * Also false as long as the panel is not there.
 */
const orderWaits = ({ panels }: MapPage) => Boolean(panels.reviewLog?.orderWaits)

/** Orders that nobody has answered yet. */
const openOrders = (page: MapPage) => page.orderList.filter(({ state }) => state !== 3).length

export default {
  panels: {
    reviewLog: { load: () => import('./ReviewLog.vue') },
    problemReport: {
      load: () => import('./ProblemReport.vue'),
      mode: modeProblemReport,
      bind: (page) => ({
        x: page.centerX,
        y: page.centerY,
        wkt: page.problemReportWKT,
        distance: page.distance,
        // The distance is stored first, because both calls read it from the page: one for the size
        // of the circle, the other for how far to step back.
        onChange: (metres: number) => {
          page.distance = metres
          page.drawQuestionArea()
          page.showQuestionArea()
        },
        onClose: closing(page, modeProblemReport),
      }),
    },
  },
  modes: [{ mode: modeProblemReport, end: toIdle }],
  buttons: [
    {
      column: 'map',
      order: 100,
      label: '核查',
      icon: 'hecha',
      run: (page) => page.showProblemReport(),
      shown: (page) => page.isInternalUser && raisesQuestions(page),
      modes: [modeProblemReport],
    },
    {
      column: 'module',
      order: 20,
      label: (page) => (orderWaits(page) ? '返回 工单' : '核查 工单'),
      icon: 'hecha',
      run: (page) => page.showReviewLog(),
      shown: inModule('gwyxt'),
      active: (page) => openOrders(page) > 0,
      badge: openOrders,
    },
  ],
  actions: (page) => ({
    showProblemReport: () =>
      page.toggleMode(modeProblemReport, async () => {
        // The middle is read only after Vue has applied the pending updates. The circle comes
        // last, since it is drawn around the view's centre.
        await nextTick()
        const { x, y } = page.baseView.center
        page.setMapCenter(x, y, 14)
        page.drawQuestionArea()
      }),
    showReviewLog: () =>
      void page.reset(() => {
        page.mode = modeIdle
        void page.withPanel('reviewLog', (panel) => panel.showReviewLog())
      }),
  }),
  // Hands over the action itself without calling it.
  waitingWork: (page) => (orderWaits(page) ? page.showReviewLog : undefined),
  // Choosing the present module again keeps the waiting order; only another id drops it.
  beforeModule: (page, id) => void (id !== page.currentModuleId && page.panels.reviewLog?.forgetOrder()),
  crossHair: inMode(modeProblemReport),
} satisfies Declaration
