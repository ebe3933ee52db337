/**
 * What one deployment of Velmora consists of: its servers and the values that it shares with them.
 * A build carries exactly one such record (`DEPLOYMENT=name npm run build` takes `settings/name.ts`).
 */
export interface Deployment {
  servers: ServerConfig
  mapServer: MapServerConfig
  publicMaps: PublicMapsConfig
  geocoder: GeocoderConfig
  streetMap: StreetMapConfig
  /** What the address in a body camera's QR code has to hold before its "?". */
  bodyCameraUrlPrefix: string
  /** Sixteen characters, shared with the sign-in service: every password travels encrypted under them. */
  cipherKey: string
  /**
   * Where the image-code service puts its two runs of 36 filler characters,
   * both counted in the picture's text as received.
   */
  codeFillers: [number, number]
  /** Their names without 省 and 市. Lists leave them out of addresses. */
  region: { province: string; city: string }
  /** By which the check of manhole-cover codes (`smmUrl`) knows the app. */
  wellCodeToken: string
  /** By which the checks of a drainage unit's filing may be read. Empty: the user's own session will do. */
  filingChecksToken: string
  /** By which leaders read everybody's check-ins at monitoring points. Empty: the user's own session will do. */
  punchLogToken: string
  /**
   * Id of the account under which the app approves repairs that nobody has to look at. Empty: it approves
   * nothing by itself.
   */
  autoReviewUserId: string
  /** The server with the training videos of the help screen. */
  helpVideoUrl: string
  /** The cameras at work sites by branch, with the ids that the site-video service knows. */
  siteCameras: { ProjId: string; label: string; camIds: string[] }[]
  /** Account names that hold this word open the debug console. Empty: nobody's does. */
  debugWord: string
  /** Folder of the content server from which the phone fetches new releases of the app's content. Only https. */
  contentUrl: string
  /**
   * Without a native shell the app uses a stand-in phone, whose VPN always connects and whose position is made up.
   * Never for a deployment that people work with.
   */
  standInPhone?: boolean
}

/** The server that draws the company's own maps, and the account under which the app may ask it. */
export interface MapServerConfig {
  /** Root of its services. `http://host/arcgis/rest/services` */
  serverString: string
  /** `http://host/arcgis/tokens/generateToken` */
  tokenServiceUrl: string
  username: string
  password: string
}

/** Public tile servers, without a path. Where `{s}` stands, the twins of one server have their number or letter. */
export interface PublicMapsConfig {
  /** `https://t{s}.host`, the names of its twins, and the key by which it knows the company. */
  tianditu: { host: string; names: string[]; key: string }
  /** By the kind of map; twins 01 to 04. */
  gaode: Record<'road' | 'st' | 'label', string>
  /** Twins 1 to 8. */
  baidu: Record<'map' | 'satellite', string>
}

/** The public street map under the emergency command. All of it is in BD-09. */
export interface StreetMapConfig {
  /** Dark tiles in the web's usual grid. `https://host/tile?z={z}&x={x}&y={y}` */
  tileUrl: string
  /** `https://host/places` */
  placeSearchUrl: string
  /** Longitude and latitude at which a map opens. */
  center: [number, number]
}

/** The public service that knows the address of a place. */
export interface GeocoderConfig {
  /** `https://host/regeocode` */
  url: string
  /** By which it knows the company. */
  key: string
}

/**
 * Addresses without a slash at their end, unless one stands here. Those under "inner network" are reached
 * through the VPN only. `safeProdUrl`, `iotUrl` and `emerCommandUrl` show the spinner: none of them may be
 * the beginning of another address.
 */
export interface ServerConfig {
  // Inner network

  /** Basic server: stored files, app log. Also the fallback for a key without a path. `http://host` */
  basicURL: string
  /** Monitoring devices, their data and work orders. `http://host/iot` */
  iotUrl: string
  /** Emergency command: duty, cars, flood points, plans. `http://host/emg` */
  emerCommandUrl: string
  /** Users, roles, organisation, system log. `http://host/tolmar` */
  tolmarUrl: string
  /** The drainage company's business service. `http://host/vrek` */
  vrekUrl: string
  /** Hazards, projects, learning and exams. `http://host/safeProduction` */
  safeProdUrl: string
  /** Inspection of farm pollution. `http://host/gwxj` */
  gwxjUrl: string
  /** A camera's live stream is prefix, port and suffix. `http://host/tolmar/` and `/watch/live/live.flv` */
  emerCommandLiveVideoURLPrefix: string
  emerCommandLiveVideoURLSuffix: string

  // Public gateways

  /** The business service again, for what has to answer before the VPN is up. `http://host/tolmar185/vrek` */
  versionURL: string
  /** Push messages of safe production. `ws://host/webSocketH5` */
  wsUrl: string
  /** `ws://host/tolmar77/emg/webSocketH5ReserveStart` */
  wsEmerUrl: string
  /** `http://host/` */
  workerVideoUrl: string
  /** `http://host/` */
  videoPlatformUrl: string

  // Outside the company

  /** Look-up of the app in the public store, with the app's id in its query. */
  iosVersion: string
  /** The app's page in the public store. */
  iosAppStoreUrl: string
  /** Check of manhole-cover codes. `https://host` */
  smmUrl: string
}
