import { coordConvert } from './coordConvert'
import { showFailure } from '@/net/requestFailure'
import { alert } from '@/shell/dialogs'
import type { LonLat } from '@/plugins/coordinates'
import { deviceReady } from '@/plugins/device'
import { inAppBrowser, isInstalled } from '@/plugins/otherApps'

interface NavigationApp {
  name: string
  /** As an iPhone, and as all others know it. */
  ids: { iOS: string; others: string }
  /** Opens it with a place in WGS-84. */
  link: (place: LonLat, name: string, isIPhone: boolean) => string
}

/** The apps expect their values as they are written. Only what would cut a name short or add a field is escaped. */
function linkTo(address: string, fields: Record<string, string | number>) {
  const written = (value: string | number) => String(value).replace(/[&#%]/g, encodeURIComponent)
  const pairs = Object.entries(fields).map(([name, value]) => `${name}=${written(value)}`)
  return `${address}?${pairs.join('&')}`
}

const gaode: NavigationApp = {
  name: '高德地图',
  ids: { iOS: 'iosamap://', others: 'com.autonavi.minimap' },
  link(place, poiname, isIPhone) {
    const [lon, lat] = coordConvert.wgs84togcj02(...place)
    const sourceApplication = isIPhone ? 'applicationName' : 'appname'
    const scheme = isIPhone ? 'iosamap' : 'androidamap'
    return linkTo(`${scheme}://viewMap`, { sourceApplication, poiname, lat, lon, dev: 0, style: 2 })
  },
}

const baidu: NavigationApp = {
  name: '百度地图',
  ids: { iOS: 'baidumap://', others: 'com.baidu.BaiduMap' },
  link(place, content) {
    const [lon, lat] = coordConvert.wgs84tobd09(...place)
    return linkTo('baidumap://map/marker', {
      location: `${lat},${lon}`,
      title: '我的位置',
      content,
      src: 'com.zelk.App',
    })
  },
}

export const navigationMissing = '您的应用版本过旧，不支持导航功能，请更新应用至最新版本后重试'

/** Opens a link in one of the two apps. Answers false when that is not on the phone. */
export async function openInMapApp(name: string, link: (isIPhone: boolean) => string): Promise<boolean> {
  const { ids } = name === gaode.name ? gaode : baidu
  const isIPhone = (await deviceReady) === 'iOS'
  if (!(await isInstalled(isIPhone ? ids.iOS : ids.others))) return false
  await inAppBrowser.open(link(isIPhone), '_system')
  return true
}

/** A message that says why navigation cannot start; undefined once the other app has the place. */
async function handOver({ name: appName, link }: NavigationApp, place: LonLat | undefined, name: string) {
  if (!(await inAppBrowser.isAvailable())) return navigationMissing
  if (!place?.every(Number.isFinite)) return '坐标错误'
  if (!(await openInMapApp(appName, (isIPhone) => link(place, name, isIPhone)))) return `请先安装${appName}`
}

const handingTo =
  (app: NavigationApp) =>
  async (place: LonLat | undefined, name = ''): Promise<boolean> => {
    try {
      const obstacle = await handOver(app, place, name)
      if (obstacle) void alert({ message: obstacle })
      return !obstacle
    } catch (error) {
      showFailure(error, undefined, 'alert')
      return false
    }
  }

/**
 * Hands a destination, in WGS-84, to an app that leads there. Fulfilled with whether the app has it; why not, the
 * user has been told.
 */
export const navigationHelper = { toAmapGuaid: handingTo(gaode), toBaiduGuaid: handingTo(baidu) }
