/**
 * What one deployment of Velmora consists of: its servers and the values that it shares with them.
 * A build carries exactly one such record (`DEPLOYMENT=name npm run build` takes `settings/name.ts`).
 */
export interface Deployment {
  servers: ServerConfig
  /** Sixteen characters, shared with the sign-in service: every password travels encrypted under them. */
  cipherKey: string
  /**
   * Where the image-code service puts its two runs of 36 filler characters,
   * both counted in the picture's text as received.
   */
  codeFillers: [number, number]
  /** Account names that hold this word open the debug console. Empty: nobody's does. */
  debugWord: string
  /** Folder of the content server from which the phone fetches new releases of the app's content. */
  contentUrl: string
}

export interface ServerConfig {
  /** Basic server: stored files, app log. Also the fallback for a key without a path. */
  basicURL: string
  /** Monitoring devices, their data and work orders. */
  iotUrl: string
  emerCommandUrl: string
  /** Users, roles, organisation, system log. */
  tolmarUrl: string
  /** The drainage company's business service. */
  vrekUrl: string
  /** Push messages of safe production. */
  wsUrl: string
  wsEmerUrl: string
  /** The one service that has to answer before the VPN is up. */
  versionURL: string
  workerVideoUrl: string
  videoPlatformUrl: string
  emerCommandLiveVideoURLPrefix: string
  emerCommandLiveVideoURLSuffix: string
  safeProdUrl: string
  /** Look-up of the app in the public store. */
  iosVersion: string
  /** The app's page in the public store. */
  iosAppStoreUrl: string
  gwxjUrl: string
  /** Outside check of manhole-cover codes. */
  smmUrl: string
}
