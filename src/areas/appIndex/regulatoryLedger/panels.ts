import type { HearsTaps, StepsBack } from '@/map/panel'
import type { TapEvent } from '@/map/contract'
import type { HouseholdCluster } from '@/net/sewerageService'
import type { MapPage } from '../page/mapPage'
import { modeRegulatoryLedger } from '../page/modeNumbers'
import { closing, inModule, toIdle, type Declaration } from '../page/panels'

declare module '../page/panels' {
  interface Panels {
    regulatoryLedger?: HearsTaps &
      StepsBack & {
        /** Begins an opening of the ledger, on its list. */
        setUnitCuuid: (jumpData?: UnitJump) => void
        /** Asks the user where a form would be lost, and answers whether the ledger may close. */
        askToClose?: () => Promise<boolean> | undefined
      }
    unitBox?: {
      init: (tap: TapEvent) => void
      initWithAgg: (cluster: Partial<HouseholdCluster>) => void
      close: () => void
    }
  }
  interface PageActions {
    showRegulatoryLedger: (options?: { jumpData?: UnitJump }) => void
    /** For the ledger itself, when it was closed. */
    closeReg: () => void
  }
}

/** A drainage unit that the ledger opens with. */
export interface UnitJump {
  type?: string
  unitCuuid?: string
}

const inUnits = inModule('unitJudge')
const isOpen = (page: MapPage) => page.mode === modeRegulatoryLedger || page.isRegulatoryTrace

function end(page: MapPage) {
  if (page.isRegulatoryTrace) return
  const asked = page.panels.regulatoryLedger?.askToClose?.()
  if (!asked) return toIdle(page)
  return asked.then((sure) => {
    if (sure) toIdle(page)
    return sure
  })
}

export default {
  panels: {
    regulatoryLedger: {
      load: () => import('./RegulatoryLedger.vue'),
      module: 'unitJudge',
      // Behind the trace that it has opened it stays as it was.
      when: isOpen,
      bind: (page) => ({ onClose: page.closeReg }),
    },
    unitBox: { load: () => import('./unitBox/UnitBox.vue'), loadWith: ['unitJudge'] },
  },
  modes: [
    {
      mode: modeRegulatoryLedger,
      // While a trace is looked at, the ledger waits behind it and the map is the trace's.
      takes: (page) => inUnits(page) && !page.isRegulatoryTrace,
      tap(page, tap, sign) {
        if (!page.openHouseholds(sign)) page.panels.regulatoryLedger?.pointClick(tap)
      },
      innerStep: (page) => (inUnits(page) ? page.panels.regulatoryLedger?.goBack : undefined),
      end,
    },
  ],
  buttons: [
    {
      column: 'module',
      order: 40,
      label: '监管 列表',
      icon: 'paishuihujianguan',
      run: (page) => page.showRegulatoryLedger(),
      shown: inUnits,
      active: isOpen,
    },
  ],
  actions: (page) => ({
    showRegulatoryLedger({ jumpData } = {}) {
      // Back from the trace that the ledger has opened: it is still there.
      if (page.isRegulatoryTrace) return void page.reset(() => (page.mode = modeRegulatoryLedger))
      page.panels.facilityDetail?.closeFacilityDetail(true)
      page.toggleMode(modeRegulatoryLedger, () =>
        page.withPanel('regulatoryLedger', (panel) => panel.setUnitCuuid(jumpData)),
      )
    },
    closeReg: closing(page, modeRegulatoryLedger),
  }),
  beforeModule(page, id) {
    // The ledger has switched the zones on.
    if (inUnits(page) && id !== 'unitJudge') page.mapEntity.hideLayerById('stander_partition')
  },
  freeTap(page, tap, sign) {
    if (inUnits(page) && !page.openHouseholds(sign)) void page.withPanel('unitBox', (box) => box.init(tap))
  },
} satisfies Declaration
