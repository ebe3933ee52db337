/*
 * Keeps two lists of key points and draws both on one layer: those of the running patrol, read
 * from the server by a poll, and those of an area that is looked at, which arrive over the event
 * bus. Other bus events ask for a new reading at once. A change of either list clears the layer
 * and paints it again.
 */
import { computed, shallowRef, watch } from 'vue'
import { sameCode } from '@/components/form/options'
import { mapUtils } from '@/map/mapUtils'
import { useGraphicsLayer } from '@/map/useLayer'
import { useMapHost } from '@/map/useMap'
import { patrolService } from '@/net/patrolService'
import { useReadAnew } from '@/net/readAnew'
import { usePoll } from '@/net/usePoll'
import { patrolTaskStore } from '@/session/patrolTaskStore'
import { useBus } from '@/shell/eventBus'
import { picture } from '@/shell/pictures'
import { drawImgPoints } from '../map/inspectionMapUtils'
import type { KeyPointEntry } from './events'

/** Draws the key points of the running patrol, and those of the area that the user looks at. */
export function useKeyPoints() {
  const host = useMapHost()
  const layer = useGraphicsLayer('keyPointLayer', { index: 998 })
  const running = shallowRef<KeyPointEntry[]>([])
  const lookedAt = shallowRef<KeyPointEntry[]>([])
  const isRunning = (id: unknown) => running.value.some(({ record }) => sameCode(record.id, id))

  // Points of a patrol that is over must not be checked into the next one.
  watch(patrolTaskStore.getStartPatrolTaskDetail, () => (running.value = lookedAt.value = []), { flush: 'sync' })

  const refresh = usePoll(
    async function getKeyPointData(isWanted) {
      const { taskId } = patrolTaskStore.getStartPatrolTaskDetail()!.taskDetail
      const entries = await patrolService.getPatrolAreaKeyNodesByTaskId({ taskId })
      // An answer that is no longer wanted is dropped; it could bring back points that the watch
      // above has emptied.
      if (isWanted()) running.value = entries ?? []
    },
    30_000,
    { while: () => Boolean(patrolTaskStore.getStartPatrolTaskDetail()) },
  )
  useReadAnew(refresh.now)
  useBus('refresKeyPointData', refresh.now)
  useBus('patrolSubjectRefreshMap', refresh.now)
  useBus('drawKeyPointLayer', (entries) => (lookedAt.value = entries))

  // Both refs are shallow, so a repaint needs a new array; changing an entry in place draws
  // nothing.
  watch([running, lookedAt], () => {
    layer.removeAll()
    // A point in both lists is drawn once, from the entry of the running patrol.
    for (const { record, flag } of [...running.value, ...lookedAt.value.filter((one) => !isRunning(one.record.id))]) {
      drawImgPoints(layer, {
        ...{ x: record.x, y: record.y, width: 26, height: 26, imgYoffset: 12, yoffset: -12 },
        icon: picture(`appPipeInspect/${flag ? 'keyPointChecked' : 'keyPoint'}`),
        text: record.name,
        attr: { ...record, type: 'keyPoint' },
      })
    }
    if (host.map) mapUtils.setMapOrder(host.map.currentMap, layer.id, 100)
  })

  // With 3 of 8 points flagged this reads "已打卡 3/8"; without points it is empty.
  const progress = computed(() =>
    running.value.length ? `已打卡 ${running.value.filter(({ flag }) => flag).length}/${running.value.length}` : '',
  )
  return { isRunning, progress }
}
