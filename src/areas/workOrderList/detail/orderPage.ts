import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import type { DeviceWorkOrder } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'

/** What the user fills in before pressing a button. Leaving the screen begins it anew. */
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
  /** The order may have moved on without the photos of its handling. Until they are sent, its buttons stay. */
  owesPhotos?: boolean
}

export interface ShownPage extends OrderPage {
  /** Tells one visit to the screen from the next. */
  visit: number
  /** Settled when the order is opened; what is done about it meanwhile does not change it. */
  hasHandleAuth: boolean
}
