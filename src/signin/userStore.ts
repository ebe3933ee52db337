import { shallowReactive } from 'vue'
import type { HomeMenuEntry } from '@/appHome/menu'
import { onUserChange } from '@/shell/session'
import { districtsOf, zonesOf, type PlaceOption } from './companies'

export interface UserRole {
  codeId: string
}

export interface DataRole {
  id: number
  name: string
}

/** The signed-in user as the server tells it; fields that no screen reads are kept too. */
export interface CurrentUser {
  id: string
  name: string
  loginName: string
  phone?: string
  position?: string
  /** Id of the department in the organisation tree, as number or as text. */
  department?: string | number
  superAdmin?: boolean
  roles: UserRole[]
  dataRoles?: DataRole[]
  [field: string]: unknown
}

export interface OrgOption {
  value: string | number
  label: string
  children?: OrgOption[]
}

/** One check-in at a monitoring point. */
export interface MonitorCheckLog {
  checkPoint: string
  checkStatus?: '正常' | '异常'
  [field: string]: unknown
}

const empty = () => ({
  user: undefined as CurrentUser | undefined,
  roles: [] as UserRole[],
  punchCards: [] as MonitorCheckLog[],
  menus: [] as HomeMenuEntry[],
})

const state = shallowReactive(empty())
/** Loaded before anybody signs in, and the same for everybody. */
const companies = shallowReactive<{ tree: OrgOption[] }>({ tree: [] })

onUserChange(() => Object.assign(state, empty()))

const nowhere: OrgOption = { value: '', label: '' }

/** The user's company and department. */
function place(): { company: OrgOption; department: OrgOption } {
  const wanted = Number(state.user?.department ?? Number.NaN)
  for (const company of companies.tree) {
    const department = company.children?.find(({ value }) => Number(value) === wanted)
    if (department) return { company, department }
    if (Number(company.value) === wanted) return { company, department: company }
  }
  return { company: nowhere, department: nowhere }
}

/** What the screens know about the signed-in user. Every read answers at once. */
export const userStore = {
  getUserInfo: () => state.user,
  setUserInfo: (user: CurrentUser) => void (state.user = user),
  getUserRoles: () => state.roles,
  setUserRoles: (roles: UserRole[]) => void (state.roles = roles),
  hasPermission: (code: unknown) => state.roles.some(({ codeId }) => codeId === code),
  getDataRoles: () => state.user?.dataRoles ?? [],

  setOrg: (tree: OrgOption[]) => void (companies.tree = tree),
  getTopOrg: () => place().company,
  getOrg: () => place().department,
  getCompanyDistrict: (company: string): PlaceOption[] => districtsOf(company),
  getCompanyZoom: (company: string): PlaceOption[] => zonesOf(company),

  getUserPunchCardRecord: () => state.punchCards,
  /** A list replaces the day's records, a single record joins them. */
  setUserPunchCardRecord(records: MonitorCheckLog | MonitorCheckLog[]) {
    state.punchCards = Array.isArray(records) ? records : [...state.punchCards, records]
  },
  getUserHasPunchCard: (point: string) => state.punchCards.some(({ checkPoint }) => checkPoint === point),

  getUserMenus: () => state.menus,
  setUserMenus: (menus: HomeMenuEntry[]) => void (state.menus = menus),
}
