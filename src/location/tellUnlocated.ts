import { logService } from '@/net/logService'
import { toast } from '@/shell/dialogs'
import { PositionUnknown } from './locateHelper'

export const askToCheckGps = () =>
  toast('定位失败,请确认GPS定位服务已开启或定位权限已分配成功', { icon: 'error', duration: 3000 })

/**
 * Tells the user and the system log that the phone does not know where it is. Any other failure of locating, such as
 * a missing plug-in, goes to the console only. `screen` names the asker in the log.
 */
export function tellUnlocated(error: unknown, screen: string) {
  if (!(error instanceof PositionUnknown)) return console.error('[失败]定位', error)
  void logService.saveSystemLog({ msg: `[FE]error(${screen})${error.message}` })
  void askToCheckGps()
}
