import type { MenuNode } from './menu'
import { get, getJson, getPath, getResult, postJson, sendGet, sendPost } from '@/net/requestLayer'
import type { Query, RequestOptions } from '@/net/requestLayer'
import { spin } from '@/shell/dialogs'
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

/** What somebody without an account applies with. */
export interface RegisterApply {
  name: string
  loginName: string
  /** The password and its repetition, both encrypted. */
  password: string
  checkPass: string
  department: string | number
  position: string
  phone: string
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

/** The user can do nothing else while one of these is under way, so it must end in time. */
const inTime = { timeout: 30_000 }

/** The requests around users and sign-in, each named after the operation it calls. */
export const userApi = {
  login: (form: LoginForm) => postJson<{ token?: string } | undefined>(getPath('login'), form, inTime),
  getCurrentUserInfo: () => getResult<CurrentUser>({ id: 'getCurrentUserInfo' }),
  refreshToken: () => getResult({ id: 'refreshToken' }),
  getUserMenu: () => getResult<MenuNode[]>({ id: 'userMenu', parameter: { classify: 'app' } }),
  /** Both passwords encrypted. */
  updatePassword: ({ password, newPassword }: { password: string; newPassword: string }) =>
    postJson(getPath('updatePassword'), { oldPassword: password, newPassword }, inTime),

  getCode: () => postJson<{ code: string; img: string }>(getPath('getLoginCode')),
  getOrgTree: async () => (await get<TreeNode[]>(getPath('getOrgTree'), { failure: 'toast' })).data ?? [],
  getDutyTree: async () => (await get<TreeNode[]>(getPath('getDutyTree'), { failure: 'toast' })).data ?? [],
  getIosVersionInfo: () => getResult({ id: 'getIosVersionInfo' }) as Promise<AppStoreAnswer>,

  /** Answers the login name that the server makes of a person's name. */
  checkLoginName: (name: string) => getJson<string>(getPath('checkLoginName'), { name }).finally(spin()),
  /** Answers with a login name when somebody has applied with this number before. */
  checkPhone: async (phone: string, options: RequestOptions = { failure: 'toast' }) =>
    (await get<{ loginName?: string }>(getPath({ id: 'checkPhone', parameter: { phone } }), options)).data,
  registerUser: (application: RegisterApply) =>
    getJson<{ loginName: string }>(getPath('registerUser'), { ...application }).finally(spin()),
  sendSmsCode: (query: Query) =>
    getJson<{ success?: boolean } | undefined>(getPath('sendSmsCode'), query).finally(spin()),
  resetPwd: (fields: Query) => postJson(getPath('resetPwd'), fields, inTime),
  /** Both passwords encrypted. */
  modifyPassword: (passwords: { oldPassword: string; newPassword: string }) =>
    getResult({ id: 'modifyPassword', parameter: passwords }),

  /** Empty when the user has never signed in on this device; else an encrypted record. */
  getLoginLog: (query: { userName: string; platform: 'app'; virtualId: string }) =>
    sendGet<string | undefined>('getLoginLog', query, inTime),
  saveLoginLog: (loginLog: string) => sendPost('saveLoginLog', { loginLog }),
  sendSmsCheckCodeNew: (phone: string) => getJson(getPath('sendSmsCheckCodeNew'), { phone, timeout: 5 }),
  /** Answers the session's own token for the right code. */
  checkLoginSmsCode: (securityCode: string) => getJson<string>(getPath('checkLoginSmsCode'), { securityCode }),

  getCurUserVersionInfo: (zelkUserName: string) =>
    getJson<string | undefined>(getPath('getCurUserVersionInfo'), { zelkUserName }),
  getCurUserVersionInfoDetail: (query: Query) =>
    getJson<{ versionInfo?: string; versionDetail?: string } | undefined>(
      getPath('getCurUserVersionInfoDetail'),
      query,
    ),
}
