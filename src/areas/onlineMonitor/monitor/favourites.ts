import { computed } from 'vue'
import { deviceIotService } from '@/net/deviceIotService'
import { isSessionEnd } from '@/net/requestFailure'
import { useRequest } from '@/net/useRequest'
import { toast } from '@/shell/dialogs'
import { onUserChange } from '@/shell/session'
import { oneAtATime } from '@/shell/oneAtATime'
import type { Station } from './stations'

/** Who has no favourites is told once how to get some. */
let hinted = false
onUserChange(() => (hinted = false))

/** The stations that the user keeps at hand. */
export function useFavourites() {
  const stored = useRequest(async () => new Set((await deviceIotService.getCollectionFacilityList())?.map(Number)), {
    when: 'asked',
    background: true,
    loaded(ids) {
      if (ids.size || hinted) return
      hinted = true
      void toast('左右滑动设备列表可整理设备收藏夹', { place: 'bottom', duration: 2000 })
    },
    // The stations are there without them, and the next load asks again.
    onFailure: (error) => console.error('[失败]查询收藏', error),
  })
  const has = ({ facilityId }: Station) => Boolean(facilityId && stored.data?.has(Number(facilityId)))

  return {
    has,
    load: stored.reload,
    state: computed(() => stored.state),
    /** Makes the station a favourite, or takes it out of them. */
    toggle: oneAtATime(async (station: Station) => {
      const wasOne = has(station)
      const change = wasOne ? deviceIotService.deleteCollectFacilities : deviceIotService.addCollectFacilities
      try {
        await change({ facilityIds: station.facilityId ?? 0 })
        void toast(wasOne ? '监测点已移出收藏' : '监测点收藏成功', { duration: 1000 })
      } catch (error) {
        if (isSessionEnd(error)) return
        void toast(`监测点${station.name}操作失败，请稍后再试`, { icon: 'error', duration: 1000 })
      }
      await stored.reload()
    }),
  }
}
