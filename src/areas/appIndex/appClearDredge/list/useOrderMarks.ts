/*
 * Collects the report ids behind every tab, narrows the position layer to them, and looks up the
 * order under a tap among the same ids. The caller starts it with `refresh`; its answer feeds both
 * the layer filter and the lookup, so taps ask nothing before ids have come.
 */
import type { TapEvent } from '@/map/contract'
import type { Id } from '@/net/serviceTable'
import { useRequest } from '@/net/useRequest'
import { useMapPage } from '../../page/mapPage'
import { clearDredgeService } from '../clearDredgeService'
import { clearDredgeStore, useMapClick } from '../clearDredgeStore'
import { viewer } from '../order/viewer'
import type { ClearDredgeOrder } from '../records'
import { layerFilterOf, queryOf, tabs } from './listRules'

/** The user's orders of all tabs on the map. A tap on one of them comes to `tapped` while `isShown` holds. */
export function useOrderMarks(isShown: () => boolean, tapped: (order: ClearDredgeOrder) => void) {
  const { apiInstance, baseView } = useMapPage()
  const { qsPositionLayer } = clearDredgeStore.getClearDredgeHome()

  async function narrowLayer(ids: Id[]) {
    // The filter goes in once the layer has loaded, and the layer is shown only after that, so
    // that no unfiltered marks appear.
    await qsPositionLayer.when()
    for (const sublayer of qsPositionLayer.allSublayers.items) sublayer.definitionExpression = layerFilterOf(ids)
    qsPositionLayer.visible = true
  }

  const reportIds = useRequest(
    async () => {
      // One row is enough, since only the id list of each answer is used.
      const asked = { pageNumber: 1, pageSize: 1, userId: viewer().id, x: '', y: '' } as const
      const answers = await Promise.all(
        tabs.map((tab) => clearDredgeService.getOrderViewPageAction({ ...asked, ...queryOf(tab) })),
      )
      return [...new Set(answers.flatMap((answer) => answer?.lstAllQsProblemId ?? []))]
    },
    {
      when: 'asked',
      loaded: (ids) => void narrowLayer(ids).catch((error: unknown) => console.error('[失败]加载工单位置', error)),
    },
  )

  const lookup = useRequest(
    ({ mapPoint: { x, y } }: TapEvent) => {
      const bufferDistance = apiInstance.screenLengthToMapLength(baseView, 10)
      return clearDredgeService.findQsProblemByXY({ x, y, bufferDistance, reportIds: reportIds.data ?? [] })
    },
    {
      when: 'asked',
      toast: true,
      failed: '获取详情失败',
      // The answer may come after the page was left, so `isShown` is asked again.
      loaded: (found) => void (found?.id && isShown() && tapped(found as ClearDredgeOrder)),
    },
  )
  useMapClick((tap) => reportIds.data?.length && lookup.load(tap), isShown)

  return {
    refresh: () => void reportIds.reload(),
    lookup,
    // Undefined until loaded, which differs from an empty list.
    ids: () => (reportIds.state === 'done' ? reportIds.data : undefined),
  }
}
