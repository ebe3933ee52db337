import { reactive, ref, type Ref } from 'vue'
import { createAnswerOrder } from '../answerOrder'
import { getDutyPoints } from '../dutyRequests'
import { dutyType } from '../map/drawPoints'
import type EcMap from '../map/EcMap.vue'
import { ecMapOverlays } from '../map/ecMapOverlays'
import { layerKeys, type LayerKey, type LayerSwitches, type LoadFlags } from '../map/layerKeys'
import type { Duty } from './useDuty'

/** What the home's map loads and shows, in a warning and outside one. */
export function useHomeMap(map: Ref<InstanceType<typeof EcMap> | null>, { state, userRole }: Duty) {
  const loadFlags = reactive<LoadFlags>({})
  const switches = ref<LayerSwitches>({ dp: true, da: true, ec: true, fg: true })
  const order = createAnswerOrder()
  /** The warning whose points are on the map. */
  let drawnFor = ''

  function removeDutyPoints() {
    order.outdate()
    if (map.value) ecMapOverlays.removeOverlaysByType(map.value.bmap, dutyType)
  }

  async function getAllDefenceAndWaterPoint() {
    if (drawnFor !== state.warningId) removeDutyPoints()
    drawnFor = state.warningId
    if (!drawnFor) return
    const takeTurn = order.ask()
    const points = await getDutyPoints()
    if (!points || !takeTurn()) return
    const options = { userRole: userRole.value, visible: Boolean(switches.value.dp) }
    ecMapOverlays.addOverlays(map.value?.bmap, dutyType, points, options)
  }

  return {
    loadFlags,
    switches,
    getAllDefenceAndWaterPoint,

    /** Lowers every flag first, so that a layer that failed is asked for again. */
    loadLayers(inWarning: boolean) {
      const wanted: LayerKey[] = inWarning ? ['dp', 'pr', 'da', 'ec'] : ['dp', 'da', 'ec', 'fg']
      for (const key of layerKeys) loadFlags[key] = false
      for (const key of wanted) loadFlags[key] = true
    },

    /** After each round of the poll. */
    refresh() {
      void getAllDefenceAndWaterPoint()
      void map.value?.getCarOrgInfos(state.warningId ? 1 : 0)
    },
  }
}
