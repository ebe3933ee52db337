import { reactive } from 'vue'
import { regeocode } from '@/location/geocoder'
import { getCurrentLocation, inGcj02, inGrid, PositionUnknown, type Fix } from '@/location/locateHelper'
import { tellUnlocated } from '@/location/tellUnlocated'
import type { GridPoint } from '@/net/pipeTypes'
import { failureText } from '@/net/requestFailure'
import { usePoll } from '@/net/usePoll'
import { PluginMissing } from '@/plugins/bridge'
import { alert } from '@/shell/dialogs'
import { useBus } from '@/shell/eventBus'

const withoutCity = (address: string) => address.replace('广东省广州市', '')

/** Where the phone is, asked every five seconds for as long as the component lives. A failed fix keeps the last one. */
export function useLivePosition() {
  const position = reactive({
    point: undefined as GridPoint | undefined,
    /** Empty until the first fix. */
    address: '',
    /** The latest fix is too rough for a track. */
    localErrorState: false,
  })

  async function take(fix: Fix) {
    position.localErrorState = Boolean(fix.coarse)
    position.address = withoutCity(fix.address) || position.address
    // The phone's own words for the place do where the geocoder has none.
    regeocode(inGcj02(fix)).then(
      (found) => (position.address = withoutCity(found?.formattedAddress ?? '') || position.address),
      () => {},
    )
    position.point = await inGrid(fix)
  }

  async function tell(error: unknown) {
    if (error instanceof PositionUnknown || error instanceof PluginMissing) tellUnlocated(error, 'checkAttendance')
    else await alert({ message: `err${failureText(error, '')}` })
  }

  const poll = usePoll(() => getCurrentLocation().then(take, tell), 5000, { background: true })
  // Polls stop when another account signs in.
  useBus('loginSuccess', poll.now)
  return position
}
