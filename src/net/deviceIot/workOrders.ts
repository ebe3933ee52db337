import { by, service, type Id, type Page, type Paged, type Unsettled } from '../serviceTable'
import type {
  DeviceWorkOrder,
  HandlingRecord,
  LegacyWorkOrder,
  OrderContent,
  OrderMove,
  OrderQuery,
  OrderReview,
  OrderState,
  OrderSubState,
} from './orderRecords'

/** What the server made of a request; without a number it has kept nothing. */
type Filed = { id?: Id } | undefined
type FiledOrder = Partial<DeviceWorkOrder> | undefined

/** An order by the number that the requests per type of order use. */
type Order = { workNo: Id }
type Started = Order & { handlePersonId: Id }
/** `action`: done, or not done for the reason in the description. */
type Handled = Started & { action: boolean; handleDescription?: string }
type MoveReview = Order & { action: boolean; step: 1 | 2 | ''; reviewPersonId: Id }
type Delay = Order & { delayDate: string; delayReason: string; delayDescription: string; delayApplyPersonId: Id }
type DelayReview = Order & { action: boolean; delayReviewPersonID: Id }

/** Work orders of monitoring devices. Requests without a body show the spinner. */
export const workOrders = service({
  /** The first argument says what order it is, the second becomes its content. */
  addWorkOrderSave: by.postJsonStringifyData<
    { imei?: string; type: string; state: OrderState; subState: OrderSubState },
    OrderContent,
    FiledOrder
  >(),
  /** Both move an order on; the second argument holds what changes in its content. */
  startProcessDeviceError: by.postJsonStringifyData<OrderMove, OrderContent | HandlingRecord, FiledOrder>(),
  startProcessDeviceTurn: by.postJsonStringifyData<OrderMove, OrderContent, FiledOrder>(),
  /** Changes the content only, such as the rating. */
  deviceUpdateContent: by.postJsonStringifyData<{ orderSeq: Id }, OrderContent>(),

  /** The newest first. Both ask for the same; the second one for the orders of one device. */
  getPageByDate: by.getJson<OrderQuery, Paged<DeviceWorkOrder>>(),
  getOrderListByImei: by.getJson<OrderQuery & { imei: string }, Paged<DeviceWorkOrder>>(),

  getWorkFlowCommentByWorkNo: by.getJson<
    Page & { orderSeq: Id },
    { records: { userName: string; description: string; systemTime: string }[] }
  >(),
  /** The order by either of its numbers. */
  addWorkFlowComment: by.getJson<({ orderSeq: Id } | Order) & { description: string; commentatorId?: Id }>(),

  getUploadImages: by.getJson<{ bizId: Id; bizType: string }, { id: Id }[]>(),
  deleteImageById: by.getJson<{ id: Id }>(),

  // Help

  reportAssistApply: by.getJson<Unsettled>(),
  processAssistApply: by.getJson<Started & { action: boolean }>(),
  processCompletedAssistApply: by.getJson<Started & { handleDate: string; handleDescription: string }, Filed>(),

  // Anomalies

  reportDataError: by.getJson<Unsettled>(),
  startProcessDataError: by.getJson<Started>(),
  dataErrorProcessCompleted: by.getJson<HandlingRecord, Filed>(),
  dataErrorReview: by.getJson<OrderReview>(),
  applyDataErrorDelay: by.getJson<Delay, Filed>(),
  reviewDataErrorDelay: by.getJson<DelayReview>(),

  // Faults

  reportDeviceError: by.getJson<Unsettled>(),
  startProcessDeviceErrorOld: by.getJson<Started>(),
  deviceErrorProcessCompleted: by.getJson<HandlingRecord, Filed>(),
  deviceErrorReview: by.getJson<OrderReview>(),
  applyDeviceErrorDelay: by.getJson<Delay, Filed>(),
  reviewDeviceErrorDelay: by.getJson<DelayReview>(),

  // Upkeep, moves and take-downs

  reportDailyMaintain: by.getJson<Unsettled>(),
  reportDeviceMove: by.getJson<Unsettled>(),
  handleDeviceMove: by.getJson<Handled, Filed>(),
  reviewDeviceMove: by.getJson<MoveReview>(),
  reportDeviceTakeDown: by.getJson<Unsettled>(),
  handleDeviceTakeDown: by.getJson<Handled, Filed>(),
  reviewDeviceTakeDown: by.getJson<MoveReview>(),

  // Orders of the earlier work flow

  /** Times as "YYYY-MM-DD HH:mm:ss"; `unitRoleKey` is the role of the user's unit, or empty. */
  getPageByDateOld: by.getJson<
    Page & { dateStart: string; dateEnd: string; unitRoleKey: string },
    { content?: LegacyWorkOrder[] }
  >(),
  getOrderListByImeiOld: by.getJson<Unsettled>(),
  getWorkFlowCommentByWorkNoOld: by.getJson<Order, { commentator: string; description: string }[] | undefined>(),
  addWorkFlowCommentOld: by.getJson<Order & { description: string; commentatorId: Id }>(),
})
