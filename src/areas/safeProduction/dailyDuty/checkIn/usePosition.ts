import { reactive, ref } from 'vue'
import { inGcj02, PositionUnknown, type Fix } from '@/location/locateHelper'
import { locationService } from '@/location/locationService'
import { failureText } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import { alert, toast } from '@/shell/dialogs'
import { useLatest } from '@/shell/latest'
import { shownOpening, useScreen } from '@/shell/navigation'
import { logTrouble } from './checkIn'

type Found = { checkAddress: string; x: number; y: number }

const notice = (message: string) => alert({ title: '提示', message })

/** The place of a fix, or what to tell the user instead. */
async function placeOf(fix: Fix): Promise<Found | (() => unknown)> {
  const { x, y, address } = fix
  // An iPhone knows no address.
  if (fix.system === 'WGS-84') return { x, y, checkAddress: await locationService.gdRegeocoder(inGcj02(fix)) }
  const checkAddress = address || (await safeProdService.getAddressByXY({ x, y }).catch(() => ''))
  return checkAddress ? { x, y, checkAddress } : () => toast('获取位置信息失败，请重试', { icon: 'error' })
}

function tellWhyNot(error: unknown) {
  if (!(error instanceof PositionUnknown)) return notice(`获取定位失败，请重试\n${failureText(error, '')}`)
  if (!error.isForbidden) return notice('获取定位失败，请重试')
  logTrouble('获取定位失败', JSON.stringify(error.said))
  return notice('无法获取定位，请开启手机位置权限后重试')
}

/** Where the user checks in. Address and coordinates change together, so that they always tell of one place. */
export function usePosition() {
  const place = reactive<{ checkAddress: string; x: number | ''; y: number | '' }>({ checkAddress: '', x: '', y: '' })
  const isLocating = ref(false)
  const begin = useLatest()

  const own = shownOpening()
  /** It failed while the user was elsewhere, where he must not hear of it. */
  let hasMissed = false
  useScreen({
    entered({ opening }) {
      if (hasMissed && opening === own) void locate()
    },
  })

  async function locate() {
    const isWanted = begin()
    isLocating.value = true
    hasMissed = false
    const found = await locationService
      .getCurrentLocation()
      .then(placeOf)
      .catch((error: unknown) => () => tellWhyNot(error))
    if (!isWanted()) return
    isLocating.value = false
    if (typeof found !== 'function') Object.assign(place, found)
    else if (shownOpening() === own) found()
    else hasMissed = true
  }

  return { place, isLocating, locate }
}
