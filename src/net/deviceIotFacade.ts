import { onUserChange } from '@/shell/session'
import { deviceIotService, type FacilityRow, type MonitoredFacility } from './deviceIotService'

const minute = 60_000

/** The user's stations as they came last, and when. */
interface Kept {
  rows: FacilityRow[]
  rowsCame: number
  full: MonitoredFacility[]
  fullAsked: number
  /** The load under way, for all who ask meanwhile. */
  loading?: Promise<MonitoredFacility[]>
}

const nothing = (): Kept => ({ rows: [], rowsCame: 0, full: [], fullAsked: 0 })

let kept = nothing()
/** Once a load has failed, the full list is asked for anew each time, as long as the app runs. */
let distrusted = false

// What is still under way for the last user ends up in the record that is dropped here.
onUserChange(() => {
  kept = nothing()
})

async function load(into: Kept): Promise<MonitoredFacility[]> {
  const asked = Date.now()
  try {
    const full = await deviceIotService.getCurrentUserFacilitysMonitor()
    if (!Array.isArray(full)) throw new TypeError('no list')
    Object.assign(into, { full, fullAsked: asked })
    return full
  } catch {
    distrusted = true
    console.error('获取测站列表错误')
    return []
  }
}

/** `deviceIotService`, with the user's stations kept for screens that open again and again. */
export const deviceIotFacade = {
  ...deviceIotService,

  /** The user's stations in short rows, kept for a minute. Everybody gets the same list. */
  async getCurrentUserFacilitysMonitorMin(force = false): Promise<FacilityRow[]> {
    const own = kept
    if (!force && own.rows.length && Date.now() - own.rowsCame < minute) return own.rows
    // Some of the server's rows are empty.
    const rows = ((await deviceIotService.getCurrentUserFacilitysMonitorMin()) ?? []).filter(Boolean)
    Object.assign(own, { rows, rowsCame: Date.now() })
    return rows
  },

  /**
   * The user's stations with all their values, kept for two minutes. Everybody gets a list of their own,
   * which is empty when the stations cannot be loaded.
   */
  async getCurrentUserFacilitysMonitor(force = false): Promise<MonitoredFacility[]> {
    const own = kept
    const fresh = own.full.length && Date.now() - own.fullAsked <= 2 * minute
    if (fresh && !force && !distrusted) return [...own.full]
    own.loading ??= load(own).finally(() => {
      own.loading = undefined
    })
    return [...(await own.loading)]
  },
}
