import { deviceIotService, type FacilityRow } from '@/net/deviceIotService'
import { isSessionEnd } from '@/net/requestFailure'
import { alert, spin, toast } from '@/shell/dialogs'
import { openScreen } from '@/shell/navigation'

/** These have no record in the register that their page would need. */
const unregistered = ['Pressure', 'WG']

/**
 * Opens the page of a station. The record is the one of the list, `given` the one that was tapped. Nothing opens once
 * the user has gone elsewhere.
 */
export async function openStation(given: FacilityRow, stored: FacilityRow[], isWanted: () => boolean) {
  const { imei, facilityTypeName } = given
  const facility = stored.find((other) => other.imei === imei)
  if (!facility) console.error(`[错误]列表中没有测站${imei}`)

  const open = (facilityInfo: object) =>
    openScreen('facilityDetail', { query: { facility: facility ?? given, facilityInfo } })
  if (!facilityTypeName || unregistered.includes(facilityTypeName)) return open(given)
  try {
    const record = await deviceIotService.getRegisterInfo({ imei, facilityTypeName }).finally(spin())
    if (!isWanted()) return
    if (!record?.id) return void toast('查询错误，请重新登录', { icon: 'error' })
    await open({ ...record, facilityTypeName, imei })
  } catch (error) {
    if (isWanted() && !isSessionEnd(error)) void alert({ message: '查询错误，重新登录' })
  }
}
