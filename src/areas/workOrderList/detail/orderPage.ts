import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'
import type { ButtonsPage } from '../parts/useOrderButtons'
import type { Steps } from '../parts/useOrderSteps'
import type { useOrderActions } from './orderActions'

/** What the user fills in before pressing a button. */
export const emptyAnswers = () => ({
  /** Handling photos: those of a move, of a request for help or of a removal, and those of the storage. */
  uploadPicData: { imgList: [] as PickedPhoto[], imgList2: [] as PickedPhoto[] },
  formDeviceMove: { handleDescription: '' },
  formDeviceTakeDown: { handleDescription: '' },
  /** "YYYY-MM-DD HH:mm", or empty. */
  formAssistApply: { handleDate: '', handleDescription: '' },
  /** The reviewer's opinion. */
  refuseOponion: '',
})
export type Answers = ReturnType<typeof emptyAnswers>

/** The order on the screen, for what runs behind its buttons. */
export interface OrderPage {
  /** Can be changed in place: the screen follows. */
  orderData: DeviceWorkOrder
  /** As the list handed it over: the order itself tells less about its device. */
  facilityInfo?: FacilityInfo
  answers: Answers
  steps: Steps
  /** The user has approved a repair here, or may have: then it is theirs to rate, too. */
  hasApproved?: boolean
}

export interface ShownPage extends OrderPage, ButtonsPage<ReturnType<typeof useOrderActions>> {
  /** Tells one opening of the screen from the next. */
  opening?: string
  /** Whether the user may do anything about the order as the page shows it. */
  readonly hasHandleAuth: boolean
}
