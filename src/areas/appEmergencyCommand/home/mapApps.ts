/*
 * Builds the links for two navigation apps and opens the chosen one at the stored end point.
 * `links` ties each app's name to its builder, and both the type `MapApp` and the list of choices
 * come from its keys.
 */
import { $arcgisUtils } from '@/location/coordConvert'
import { navigationMissing, openInMapApp } from '@/location/navigationHelper'
import { inAppBrowser } from '@/plugins/otherApps'
import { $ecDialog } from '../ecDialog'
import { complain, orSay } from '../feedback'
import { storedEndPoint } from '../handedOver'

/* Both take "latitude,longitude" in BD-09, and answer the link that starts the drive there. */

export const toBaiduGuaid = (endPoint: string) =>
  `baidumap://map/direction?origin=我的位置&destination=${endPoint}&coord_type=bd09ll&mode=driving&car_type=TIME&src=com.zelk.App`

export function toAmapGuaid(endPoint: string, isIPhone: boolean) {
  const [latitude = '', longitude = ''] = endPoint.split(',')
  // The converter takes and returns longitude first, while `endPoint` has latitude first:
  // '23.12,113.33' goes in as '113.33', '23.12'.
  const [lon, lat] = $arcgisUtils.bd09togcj02(longitude, latitude)
  return `${isIPhone ? 'iosamap' : 'androidamap'}://navi?sourceApplication=appname&&lat=${lat}&lon=${lon}&dev=0&style=2`
}

const links = { 百度地图: toBaiduGuaid, 高德地图: toAmapGuaid }
export type MapApp = keyof typeof links
export const mapAppList = Object.keys(links) as MapApp[]

export async function openOtherApp(app: MapApp) {
  const endPoint = storedEndPoint.get()
  if (!endPoint) return complain('无法获取导航地点')
  if (!(await inAppBrowser.isAvailable())) return $ecDialog.fail({ message: navigationMissing, showCancelBtn: false })
  const isThere = await openInMapApp(app, (isIPhone) => links[app](endPoint, isIPhone)).catch(orSay(`${app}打开失败`))
  // Only an exact false leads to the hint to install the app.
  if (isThere === false) complain(`请先安装${app}`)
}
