import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import type { OrderType } from '@/net/deviceIotService'
import type { FacilityInfo } from '../facilityInfo'
import type { OrderActions } from '../parts/orderButtons'
import type { ButtonsPage } from '../parts/useOrderButtons'
import type { Steps } from '../parts/useOrderSteps'
import type { ListedLegacyOrder } from '../vocabulary'

/** What the user fills in before pressing a button. */
export const emptyAnswers = () => ({
  photos: [] as PickedPhoto[],
  /** "YYYY-MM-DD HH:mm", or empty. */
  handleDate: '',
  handleDescription: '',
  opinion: '',
})
export type LegacyAnswers = ReturnType<typeof emptyAnswers>

/** One opening of an order of the earlier work flow. */
export interface LegacyPage extends ButtonsPage<OrderActions> {
  opening?: string
  /** Can be changed in place: the screen follows. */
  order: ListedLegacyOrder
  answers: LegacyAnswers
  steps: Steps
  /** Which orders can take this one's device off line, and what they are told about it. */
  reportTypeArr: OrderType[]
  facilityInfo?: FacilityInfo
}
