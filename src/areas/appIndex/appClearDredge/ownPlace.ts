import { getCurrentLocation, inGrid, PositionUnknown } from '@/location/locateHelper'
import { logService } from '@/net/logService'
import { toast } from '@/shell/dialogs'

type Place = { x: number | ''; y: number | '' }

/** The user's place, for lists that come nearest first. `source` names the list in the system log. */
export function createOwnPlace(source: string) {
  let last: Place = { x: '', y: '' }
  let locating = Promise.resolve()

  async function find() {
    try {
      last = await inGrid(await getCurrentLocation())
    } catch (error) {
      if (!(error instanceof PositionUnknown)) return console.error('[失败]定位', error)
      void toast('定位失败,请确认GPS定位服务已开启或定位权限已分配成功', { icon: 'error', duration: 3000 })
      void logService.saveSystemLog({ msg: `[FE]error(${source})${error.message}` })
    }
  }

  return {
    locate: () => void (locating = find()),
    /** Waits for a running `locate`. When that fails it is the place before, which is empty at first. */
    known: () => locating.then(() => last),
  }
}
