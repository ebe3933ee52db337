import type { Handlers } from '../handler'
import { accountServices } from './accounts'
import { backlogServices } from './backlog'
import { coordinateServices } from './coordinates'
import { dataCheckServices } from './dataCheck'
import { fileServices } from './files'
import { geocoderServices } from './geocoder'
import { homeServices } from './home'
import { householdServices } from './households'
import { legacyOrderServices } from './legacyOrders'
import { mapPageServices } from './mapPage'
import { messageServices } from './messages'
import { newDeviceServices } from './newDevice'
import { noteServices } from './notes'
import { orderCommentServices } from './orderComments'
import { orderStepServices } from './orderSteps'
import { pipeServices } from './pipes'
import { plantServices } from './plants'
import { projectServices } from './project'
import { punchServices } from './punches'
import { searchServices } from './search'
import { signinServices } from './signin'
import { startServices } from './start'
import { stationDetailServices } from './stationDetail'
import { stationServices } from './stations'
import { taskLinkServices } from './taskLink'
import { workOrderServices } from './workOrders'

/** All that the sandbox answers. An area adds its file here. */
export const handlers: Handlers = {
  ...startServices,
  ...signinServices,
  ...newDeviceServices,
  ...accountServices,
  ...homeServices,
  ...backlogServices,
  ...messageServices,
  ...fileServices,
  ...coordinateServices,
  ...geocoderServices,
  ...taskLinkServices,
  ...projectServices,
  ...pipeServices,
  ...mapPageServices,
  ...noteServices,
  ...householdServices,
  ...dataCheckServices,
  ...searchServices,
  ...stationServices,
  ...stationDetailServices,
  ...plantServices,
  ...punchServices,
  ...workOrderServices,
  ...orderCommentServices,
  ...orderStepServices,
  ...legacyOrderServices,
}
