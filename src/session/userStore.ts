import { shallowReactive } from 'vue'
import type { HomeMenuEntry } from './menu'
import { onUserChange } from '@/shell/session'
import { districtsOf, zonesOf } from './companies'
import { dayPunches } from './dayPunches'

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
  roles?: UserRole[]
  dataRoles?: DataRole[]
  [field: string]: unknown
}

export interface OrgOption {
  value: string | number
  label: string
  children?: OrgOption[]
}

const nobody = () => ({
  user: undefined as CurrentUser | undefined,
  roles: [] as UserRole[],
  menus: [] as HomeMenuEntry[],
})

// Whatever a template or a computed value reads here is read again when it changes.
const state = shallowReactive(nobody())
/** Loaded before anybody signs in, and the same for everybody. */
const organisation = shallowReactive({ companies: [] as OrgOption[] })

onUserChange(() => Object.assign(state, nobody()))

/** The fallback before the organisation tree has loaded, and for users who are not in it. */
const nowhere: OrgOption = { value: '', label: '' }

function findOrg(nodes: OrgOption[], id: number): OrgOption | undefined {
  for (const node of nodes) {
    const found = Number(node.value) === id ? node : findOrg(node.children ?? [], id)
    if (found) return found
  }
  return undefined
}

const departmentId = () => Number(state.user?.department || Number.NaN)

/** What the screens know about the signed-in user. Every read answers at once. */
export const userStore = {
  getUserInfo: () => state.user,
  setUserInfo: (user: CurrentUser) => void (state.user = user),
  getUserRoles: () => state.roles,
  setUserRoles: (roles?: UserRole[] | null) => void (state.roles = roles ?? []),
  /** Takes anything, since some screens ask for more than codes; only a held code gives true. */
  hasPermission: (code: unknown) => typeof code === 'string' && state.roles.some(({ codeId }) => codeId === code),
  getDataRoles: () => state.user?.dataRoles ?? [],

  setOrg: (companies: OrgOption[]) => void (organisation.companies = companies),
  getTopOrg: () => organisation.companies.find((company) => findOrg([company], departmentId())) ?? nowhere,
  getOrg: () => findOrg(organisation.companies, departmentId()) ?? nowhere,
  getCompanyDistrict: districtsOf,
  getCompanyZoom: zonesOf,

  ...dayPunches,

  getUserMenus: () => state.menus,
  setUserMenus: (menus: HomeMenuEntry[]) => void (state.menus = menus),
}
