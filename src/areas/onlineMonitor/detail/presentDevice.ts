import { shallowReactive, shallowRef } from 'vue'
import { moduleRegistry } from '@/session/moduleRegistry'
import { deviceIotService, type FacilityType, type InstallInfo, type RegisterRecord } from '@/net/deviceIotService'
import { failureText, isSessionEnd } from '@/net/requestLayer'
import { toast } from '@/shell/dialogs'
import { eventBus } from '@/shell/eventBus'
import { facilityModel, type FlatFacility } from '../facilityModel'
import { renameStation } from '../monitor/rename'
import { facilityTypes } from '../typeNames'
import { collectPhotos, type CollectedPhotos } from './installPhotos'
import { askValues, type RealTimeValues } from './realTime'

/** The device that the page shows, and all that was found out about it. */
export interface PresentDevice {
  /** By whoever opened the page. */
  readonly handed: Handed
  /** Tells openings apart, also two of the same device. */
  readonly opening: number
  readonly imei: string
  title: string
  type?: FacilityType
  /** Nothing while it is on its way, or when it did not come. */
  facility?: FlatFacility
  /** Its id in the register, to which install record, photos and work logs belong. Not every device has one. */
  facilityId?: number
  /** Somebody looked for it in the register, and it isn't there. */
  isUnregistered?: boolean
  checkPoint?: NonNullable<RegisterRecord['info']>['checkPoint']
  /** The user maintains devices of this type. */
  isAdmin: boolean
  values?: RealTimeValues
  install?: InstallInfo
  /** Its record or its values are on their way. */
  loading: boolean
  /** What went wrong last, for a word in its place. */
  failed?: 'device' | 'values'
  /** Photos that are taken and not stored yet. */
  readonly photos: CollectedPhotos
}

/** What the page's callers hand over. From a work order there come only number and name. */
export interface Handed {
  facility?: FlatFacility
  facilityInfo?: RegisterRecord & { facilityTypeName?: FacilityType; imei?: string | number }
  isFromOrder?: boolean
  imei?: string | number
  facilityName?: string
}

/** Pressure gauges are maintained by others. */
const mayMaintain = (type?: FacilityType) =>
  type !== 'Pressure' && Boolean(moduleRegistry.checkHasPermission('facility-maintain'))

const typeName = (type?: FacilityType) =>
  facilityTypes.find(({ facilityTypeName }) => facilityTypeName === type)?.facilityTypeNameCn ?? ''

let openings = 0

async function loadRecord(shown: PresentDevice) {
  const [row] = (await deviceIotService.getFacilityRealTimeDataByImei({ imeis: shown.imei })) ?? []
  if (!row) throw new Error('没有该设备的数据')
  const { isFromOrder, facility, facilityInfo, facilityName } = shown.handed
  const fresh = facilityModel.getFacility(row)
  const id = isFromOrder ? row.facilityId : facilityInfo?.id
  const type = (isFromOrder ? undefined : facilityInfo?.facilityTypeName) ?? row.facilityTypeName
  Object.assign(shown, {
    type,
    title: (isFromOrder ? facilityName : undefined) || row.name || facility?.name || shown.title,
    facility: isFromOrder ? fresh : { ...facility, ...fresh },
    facilityId: Number(id) > 0 ? Number(id) : undefined,
    isUnregistered: id === 0,
    checkPoint: facilityInfo?.info?.checkPoint ?? fresh.information?.checkPoint,
    isAdmin: mayMaintain(type),
  } satisfies Partial<PresentDevice>)
}

/**
 * Holds the present device. Every opening begins a new record, and an answer is written into the record that it
 * was asked for: so nothing of the device before is left, and what comes late is seen by nobody.
 */
export function usePresentDevice() {
  const device = shallowRef<PresentDevice>()
  /** Nobody hears of what fails when he has gone elsewhere. */
  let watched: PresentDevice | undefined

  function open({ query: handed }: { query: Handed }) {
    const { isFromOrder, facility, facilityInfo } = handed
    const imei = String((isFromOrder ? handed.imei : facility?.imei) ?? '')
    const before = device.value
    device.value = shallowReactive<PresentDevice>({
      handed,
      opening: ++openings,
      imei,
      loading: true,
      title: isFromOrder ? '窖井水位计' : typeName(facilityInfo?.facilityTypeName),
      isAdmin: mayMaintain(facilityInfo?.facilityTypeName),
      // Who comes back to the same device finds the photos that he took of it.
      photos: before?.imei === imei ? before.photos : collectPhotos(),
    })
    watched = device.value
    return load(device.value)
  }

  /** The record itself, then the values that have to be asked for. Answers whether all of it came. */
  async function load(shown: PresentDevice): Promise<boolean> {
    Object.assign(shown, { loading: true, failed: undefined } satisfies Partial<PresentDevice>)
    let asked: PresentDevice['failed'] = 'device'
    try {
      await loadRecord(shown)
      asked = 'values'
      shown.values = await askValues(shown)
    } catch (error) {
      console.error('[失败]查询设备', error)
      shown.failed = asked
      if (asked === 'device' && shown === watched && !isSessionEnd(error)) {
        void toast(`列表获取失败：${failureText(error, '请检查网络后重试')}`, { icon: 'error' })
      }
    }
    shown.loading = false
    return !shown.failed
  }

  return { device, open, load, leave: () => void (watched = undefined) }
}

/** Devices without an id have no install record. */
export async function loadInstall(shown: PresentDevice) {
  if (shown.facilityId) shown.install = await deviceIotService.getInstallInfo({ id: shown.facilityId })
}

/** Asks for another name of the user's own. */
export async function rename(shown: PresentDevice, name = shown.title) {
  const aliasName = await renameStation({ imei: shown.imei, name, aliasName: shown.facility?.aliasName })
  if (aliasName === undefined) return
  shown.facility = { ...shown.facility!, aliasName }
  eventBus.emit('refresh-facility')
}
