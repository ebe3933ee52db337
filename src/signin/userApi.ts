import type { MenuNode } from '@/appHome/menu'
import { get, getJson, getPath, getResult, postJson, sendGet, sendPost, type Query } from '@/net/requestLayer'
import type { CurrentUser } from './userStore'

export interface LoginForm {
  username: string
  /** Encrypted. */
  password: string
  hasParam: 1
  clientIP: ''
  clientOS: string
  clientBrowser: string
  /** Id of the image code, and what the user read in it. */
  vcode: string
  clientType2: 'app'
  vtext: string
}

/** A node of the organisation or position tree. */
export interface TreeNode {
  id?: string | number
  name: string
  children?: TreeNode[]
}

export interface AppStoreAnswer {
  results?: { version: string }[]
}

/** The requests around users and sign-in, each named after the operation it calls. */
export const userApi = {
  login: (form: LoginForm) => postJson<{ token?: string } | undefined>(getPath('login'), form),
  getCurrentUserInfo: () => getResult<CurrentUser>({ id: 'getCurrentUserInfo' }),
  refreshToken: () => getResult({ id: 'refreshToken' }),
  getUserMenu: () => getResult<MenuNode[]>({ id: 'userMenu', parameter: { classify: 'app' } }),
  /** Both passwords encrypted. */
  updatePassword: ({ password, newPassword }: { password: string; newPassword: string }) =>
    postJson(getPath('updatePassword'), { oldPassword: password, newPassword }),

  getCode: () => postJson<{ code: string; img: string }>(getPath('getLoginCode')),
  getOrgTree: async () => (await get<TreeNode[]>(getPath('getOrgTree'), { failure: 'toast' })).data ?? [],
  getDutyTree: async () => (await get<TreeNode[]>(getPath('getDutyTree'), { failure: 'toast' })).data ?? [],
  getIosVersionInfo: () => getResult({ id: 'getIosVersionInfo' }) as Promise<AppStoreAnswer>,

  getLoginLog: (query: { userName: string; platform: 'app'; virtualId: string }) =>
    sendGet<string | undefined>('getLoginLog', query),
  saveLoginLog: (loginLog: string) => sendPost('saveLoginLog', { loginLog }),
  sendSmsCheckCodeNew: (phone: string) => getJson(getPath('sendSmsCheckCodeNew'), { phone, timeout: 5 }),
  /** Answers the session's own token for the right code. */
  checkLoginSmsCode: (securityCode: string) => getJson<string>(getPath('checkLoginSmsCode'), { securityCode }),

  getCurUserVersionInfo: (zelkUserName: string) =>
    getJson<string | undefined>(getPath('getCurUserVersionInfo'), { zelkUserName }),
  getCurUserVersionInfoDetail: (query: Query) =>
    getJson<{ versionInfo?: string; versionDetail?: string } | undefined>(getPath('getCurUserVersionInfoDetail'), query),
}
