import { serverConfig } from './serverConfig'
import { servicePaths, type ServiceKey } from './servicePaths'

export type QueryValue = string | number | boolean | null | undefined
export type Query = Record<string, QueryValue>

export interface ServiceRequest {
  id: ServiceKey
  parameter?: Query
  /** The token is sent unless this is false. */
  needToken?: boolean
}

const paths = servicePaths(serverConfig)

/** Held in memory only: every start of the app needs a sign-in. */
let token = ''

export const getToken = () => token
export const setToken = (next: string) => {
  token = next
}

/** What every form and every address with a token carries; `r` keeps replies out of caches. */
export const getDefaultAjaxParam = () => ({ token, r: Math.random() })

/** Each value is escaped by itself, so that "&", "#" and "+" in a name arrive as typed. */
export function withQuery(url: string, query: Query): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value ?? ''))}`)
  if (!pairs.length) return url
  return url + (url.includes('?') ? '&' : '?') + pairs.join('&')
}

/** The bare address of a key, without token and parameters. */
export function getUrl(key: ServiceKey): string {
  const url = paths[key]
  if (url) return url
  console.error(`ERROR:Cant get the url with id:${key}`)
  return paths.basicPath
}

const asRequest = (request: ServiceRequest | ServiceKey): ServiceRequest =>
  typeof request === 'string' ? { id: request } : request

export function getPath(request: ServiceRequest | ServiceKey): string {
  const { id, parameter = {}, needToken = true } = asRequest(request)
  const url = getUrl(id)
  // The IoT test server refuses addresses with a token.
  const withToken = needToken && token && !url.includes('iottest')
  return withQuery(withToken ? withQuery(url, getDefaultAjaxParam()) : url, parameter)
}

export function getNoTokenPath(request: ServiceRequest | ServiceKey): string {
  return getPath({ ...asRequest(request), needToken: false })
}

export const getBasicPath = () => paths.basicPath
export const getVrekUrl = () => paths.vrekUrl
export const geTolmarPath = () => paths.tolmarUrl
export const getIOTPath = () => paths.iotPath
export const getGwxjUrl = () => paths.gwxjUrl
export const getWsEmerUrl = () => paths.wsEmerUrl
export const getEmerCommandLiveVideoURLPrefix = () => paths.emerCommandLiveVideoURLPrefix
export const getEmerCommandLiveVideoURLSuffix = () => paths.emerCommandLiveVideoURLSuffix
export const getSocketPath = () => {
  console.log(paths.socketPath)
  return paths.socketPath
}
export const getVideoPlatformUrl = () => serverConfig.videoPlatformUrl

/** Addresses under which stored files are shown. Pictures can send no header, so the token stands in them. */
const fileUrl = (base: string, path: string) => (id: string | number) => withQuery(base + path, { id, token })

export const getPicUrl = fileUrl(serverConfig.basicURL, '/uploadFile/downloadFileById')
export const getVrekPicUrl = fileUrl(serverConfig.vrekUrl, '/uploadFile/downloadFileById')
export const getGwxjPicUrl = fileUrl(serverConfig.gwxjUrl, '/uploadFile/downloadFileById')
export const getIotPicUrl = fileUrl(serverConfig.iotUrl, '/sysUploadFile/downloadFileById')
export const getIOTFileUrl = getIotPicUrl
export const getSafeProdFileUrl = fileUrl(serverConfig.safeProdUrl, '/safeProdUploadFile/downloadFileById')
export const getSafeImgPrefix = fileUrl(serverConfig.safeProdUrl, '/safeProdUploadFile/obtainPicStream')
export const getSafeProdPic = (id: string | number) =>
  withQuery(getUrl('obtainSafeProdPicStream'), { id, ...getDefaultAjaxParam() })
export const getEmergencyFileUrl = fileUrl(serverConfig.emerCommandUrl, '/uploadFile/downloadFileById')
