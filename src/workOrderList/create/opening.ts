import dayjs from 'dayjs'
import { reactive } from 'vue'
import type { Check, FormRow } from '@/components/orders/formRows'
import type { PickedPhoto } from '@/components/orders/pickedPhotos'
import type { OrderContent } from '@/net/deviceIotService'
import type { Fix } from '@/plugins/locateHelper'
import type { CurrentUser } from '@/signin/userStore'
import type { FacilityInfo } from '../facilityInfo'

/** What a new order starts from. Every opening of the screen, and every other kind of order, begins with a new one. */
export interface Opening {
  facility: FacilityInfo
  user: Pick<CurrentUser, 'id' | 'name' | 'phone' | 'roles'>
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

export const timeNow = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const newOpening = (given: Pick<Opening, 'facility' | 'user' | 'switchTo' | 'switched'>): Opening => {
  const now = timeNow()
  return {
    ...given,
    now,
    endOfToday: `${now.slice(0, 10)} 23:59:59`,
    uploadPicData: reactive({ imgList: [], imgList2: [], imgList3: [] }),
    phone: reactive({}),
  }
}

export const holds = ({ user }: Pick<Opening, 'user'>, role: string) => Boolean(user.roles?.some(({ codeId }) => codeId === role))

/** How a picker gives the present time. */
export const minuteOf = (time: string) => time.slice(0, 16)
