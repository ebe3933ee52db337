import { reactive } from 'vue'
import { nowAs } from '@/components/form/dates'
import type { Check, FormRow } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import type { OrderContent } from '@/net/deviceIotService'
import type { Fix } from '@/location/locateHelper'
import { userStore, type CurrentUser } from '@/session/userStore'
import type { FacilityInfo } from '../facilityInfo'
import { userRoles } from '../parts/requestsByWorkNo'

/** What a new order starts from. Every opening of the screen, and every other kind of order, begins with a new one. */
export interface Opening {
  facility: FacilityInfo
  user: Pick<CurrentUser, 'id' | 'name' | 'phone'>
  roles: string[]
  /** "YYYY-MM-DD HH:mm:ss". What lies ahead is not before now, and what has happened not after today. */
  now: string
  endOfToday: string
  uploadPicData: Record<'imgList' | 'imgList2' | 'imgList3', PickedPhoto[]>
  /** Where the phone is, once it knows. */
  phone: { fix?: Fix }
  /** Begins another kind of order for the same device. */
  switchTo: (type: 4 | 5) => void
  /** The user came here by choosing this kind of order on the screen. */
  switched: boolean
}

/** How an order of one type is filled in, and what becomes of it. */
export interface OrderForm<F extends object> {
  form: F
  rows: FormRow<F>[]
  checks: Check<F>[]
  /** A copy: after a save that was refused, the form is as the user left it. */
  body: () => OrderContent
}

export function newOpening(given: Pick<Opening, 'facility' | 'switchTo' | 'switched'>): Opening {
  const now = nowAs('second')
  return {
    ...given,
    user: userStore.getUserInfo()!,
    roles: userRoles(),
    now,
    endOfToday: `${now.slice(0, 10)} 23:59:59`,
    uploadPicData: reactive({ imgList: [], imgList2: [], imgList3: [] }),
    phone: reactive({}),
  }
}

/** How a picker gives the present time. */
export const minuteOf = (time: string) => time.slice(0, 16)
