import type { Deployment } from './deployment'

// The sandbox answers for every server from the address that served the page.
const origin = globalThis.location?.origin ?? 'http://localhost'
const sockets = origin.replace(/^http/, 'ws')
/**
 * The path is appended as it stands: `server('live/')` keeps its slash, and marks such as `{s}`
 * stay unfilled. No other path may begin with `iot`, `emg` or `safeProduction`, since those three
 * addresses show the spinner.
 */
const server = (path: string) => `${origin}/srv/${path}`

/**
 * Camera ids follow from the place in the list: `西` is third, so it gets project `10003` and
 * cameras `2003001` to `2003004`.
 */
export default {
  servers: {
    basicURL: server('basic'),
    iotUrl: server('iot'),
    emerCommandUrl: server('emg'),
    tolmarUrl: server('tolmar'),
    vrekUrl: server('vrek'),
    wsUrl: `${sockets}/srv/webSocketH5`,
    wsEmerUrl: `${sockets}/srv/webSocketH5ReserveStart`,
    versionURL: server('gateway/vrek'),
    workerVideoUrl: server('workerVideo/'),
    videoPlatformUrl: server('videoPlatform/'),
    emerCommandLiveVideoURLPrefix: server('live/'),
    emerCommandLiveVideoURLSuffix: '/watch/live/live.flv',
    safeProdUrl: server('safeProduction'),
    iosVersion: server('appStore/lookup?id=1'),
    iosAppStoreUrl: server('appStore/app'),
    gwxjUrl: server('gwxj'),
    smmUrl: server('smm'),
  },
  mapServer: {
    // The project names its pictures below the same root.
    serverString: '/arcgis/rest/services',
    tokenServiceUrl: '/arcgis/tokens/generateToken',
    username: 'velmora',
    password: 'sandbox-only-password',
  },
  // No map of the sandbox is a public one.
  publicMaps: {
    tianditu: { host: server('tianditu{s}'), names: ['0', '1', '2', '3', '4', '5', '6', '7'], key: 'sandbox-only-key' },
    gaode: { road: server('gaode{s}'), st: server('gaode{s}'), label: server('gaode{s}') },
    baidu: { map: server('baidu{s}'), satellite: server('baiduSatellite{s}') },
  },
  geocoder: { url: server('geocoder/regeocode'), key: 'sandbox-only-key' },
  streetMap: {
    tileUrl: server('streetMap/tile?z={z}&x={x}&y={y}'),
    placeSearchUrl: server('streetMap/places'),
    center: [113.327063, 23.102539],
  },
  bodyCameraUrlPrefix: 'http://camera.velmora.example/play',
  cipherKey: 'sandbox-only-key',
  codeFillers: [24, 120],
  region: { province: '广东', city: '广州' },
  wellCodeToken: 'sandbox-only-token',
  filingChecksToken: '',
  punchLogToken: '',
  autoReviewUserId: '17',
  helpVideoUrl: server('helpVideo'),
  siteCameras: ['东', '南', '西', '北', '中'].map((zone, at) => ({
    ProjId: `1000${at + 1}`,
    label: `${zone}区分公司`,
    camIds: [1, 2, 3, 4].map((camera) => `200${at + 1}00${camera}`),
  })),
  debugWord: 'debug',
  contentUrl: server('content/velmora-app/www'),
  standInPhone: true,
} satisfies Deployment
