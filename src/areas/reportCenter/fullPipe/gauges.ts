/*
 * Loads the gauges a user's rates are built on and picks those that fit the settings. `loadGauges`
 * chooses between a data role and the user's own list by his rights, and passes what it gets
 * through `gaugesOf`, which keeps only gauges in the sewer. `queryGauges` then narrows the lists
 * by owner and area, and prefers the historic list for early periods.
 */
import { facilityModel } from '@/areas/onlineMonitor'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import type { MonitoredFacility } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { userStore } from '@/session/userStore'
import { wholeCity, type Settings } from './settings'

export type Gauge = ReturnType<typeof facilityModel.getFacility<MonitoredFacility>>

export interface GaugeLists {
  current: Gauge[]
  /** For periods before the cut-over. It may still be on its way, or stay empty. */
  historic: Gauge[]
}

const historicRole = 3
const cityRole = 15
/**
 * Any one of these rights is enough to have the historic list loaded from its role.
 */
const privileges = [
  1,
  'officer-special',
  'drainage-unit-view',
  'sub-company-manager',
  ...['中区', '东区', '西区', '南区', '北区'].map((branch) => `DispatchingDirector-${branch}`),
]

const isInSewer = ({ imei, information }: Gauge) =>
  !imei.startsWith('K') &&
  !['河涌边', '泵站'].includes(information?.setupMethod ?? '') &&
  information?.ownership !== '南弯' &&
  information?.project !== '沙河涌自动化'
/**
 * Rows without an `imei` must go first, since `isInSewer` reads its first letter.
 */
const gaugesOf = (rows?: MonitoredFacility[]) =>
  (rows ?? [])
    .filter((row) => row?.imei)
    .map((row): Gauge => facilityModel.getFacility(row))
    .filter(isInSewer)
const ofRole = async (dataRoleId: Id) =>
  gaugesOf(await deviceIotFacade.getFacilityByDataRoleId({ dataRoleId, facilityTypeName: 'WD' }))
/**
 * A gauge without any information on its upkeep stays in.
 */
const withoutSelfMaintained = (gauges: Gauge[]) => gauges.filter(({ information }) => information?.devOps !== '自运维')

async function currentByRole(): Promise<Gauge[] | undefined> {
  const [company, department] = [userStore.getTopOrg().label, userStore.getOrg().label]
  if (company.includes('本部') || department === '分公司领导') return ofRole(cityRole)
  if (!department || !company.includes('分公司') || userStore.hasPermission(1)) return undefined
  // For "中区分公司" the role is "在线监测-中区-旧版"; without it the result is undefined.
  const role = userStore.getDataRoles().find(({ name }) => name === `在线监测-${company.replace('分公司', '')}-旧版`)
  return role && withoutSelfMaintained(await ofRole(role.id))
}

/** The gauges that the user's rates are made of; nothing when no data role grants him any. */
export async function loadGauges(historicFailed: (error: unknown) => void): Promise<GaugeLists | undefined> {
  const lists: GaugeLists = { current: [], historic: [] }
  const isPrivileged = privileges.some(userStore.hasPermission)
  // Not awaited, so the current gauges need not wait for it. The list is put into the same `lists`
  // object later, so a caller must keep that object and not a copy of its fields.
  if (isPrivileged) ofRole(historicRole).then((gauges) => (lists.historic = gauges), historicFailed)

  if (userStore.hasPermission('app-level-monitor-full')) {
    const current = await currentByRole()
    return current && Object.assign(lists, { current })
  }
  const own = gaugesOf(await deviceIotFacade.getCurrentUserFacilitysMonitor()).filter(
    (one) => one.facilityTypeName === 'WD',
  )
  // For a privileged user the historic list comes from the role, and setting it here could
  // overwrite what has already arrived.
  if (!isPrivileged) lists.historic = own
  return Object.assign(lists, { current: withoutSelfMaintained(own) })
}

/** The setting that lets a gauge take part. "Lumeno" is how the register knows the gauges shown as "Tavrel". */
export const ownerOf = ({ ownership }: Gauge) => (ownership === 'Lumeno' ? 'swjOps' : 'vrekOps')

export function queryGauges({ current, historic }: GaugeLists, settings: Settings, isBeforeCutOver: boolean) {
  const [grouping, area] = settings.querySystem
  // The settings name a branch as "中区", so the suffix is taken off before the comparison.
  const areaOf = ({ district1, district2, subsidiary }: Gauge) =>
    ({ 污水系统: district2, 行政区: district1, 分公司: subsidiary?.replace('分公司', '') })[grouping]
  return (isBeforeCutOver && historic.length ? historic : current).filter(
    (gauge) => settings[ownerOf(gauge)] && (area === wholeCity || areaOf(gauge) === area),
  )
}
