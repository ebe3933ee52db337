import type { Tone } from '@/components/workflow/tone'
import type { Id } from '@/net/serviceTable'

/** A doubt about the data of an area (数据工单): assigned to somebody, who checks it on the spot. */
export interface DataCheckOrder {
  reportType: 'XZPipe'
  id: Id
  orderNo: string
  /** See `dataOrderStates`. */
  state: number
  reportTime: string
  problemType: string
  description: string | null
  /** Who raised it, with department and post. The post is a path of names. */
  reportUser: string
  department?: string
  position?: string
  /** The patrol area and the district, whose people can check it. */
  pqName: string
  district: string
  /** Who had it, the present one last. */
  insLog?: { receiveUser: Id; receviceUserName: string }[]
  /** What was found. */
  checkInfo?: string
  /** The area to check. */
  wkt?: string
}

/** A question from those who approve corrections of the network (核查工单). */
export interface CheckOrder {
  reportType?: string
  /** Requests call it `approvalId`. */
  id: Id
  orderNo: string
  /** See `checkOrderStates`. */
  state: number
  distributionDate: string
  questions: string
  /** Who asks. */
  leadName: string
  /** What was answered, and said to it. Role 1 is who asks. */
  alternate?: { replyDate: string; role: number; leadName: string; replys: string }[]
  wkt?: string
}

export type ReviewOrder = DataCheckOrder | CheckOrder

export const isDataOrder = (order: ReviewOrder): order is DataCheckOrder => order.reportType === 'XZPipe'

export interface OrderState {
  text: string
  tone: Tone
}

const dataOrderStates: Record<number, OrderState> = {
  1: { text: '待指派', tone: 'warning' },
  2: { text: '待处理', tone: 'plain' },
  3: { text: '已反馈', tone: 'success' },
  4: { text: '待转单', tone: 'danger' },
}

const checkOrderStates: Record<number, OrderState> = {
  1: { text: '已处理', tone: 'success' },
  2: { text: '待处理', tone: 'warning' },
  3: { text: '待确认', tone: 'muted' },
  4: { text: '重新核查', tone: 'danger' },
}

export const stateOf = (order: ReviewOrder): OrderState =>
  (isDataOrder(order) ? dataOrderStates : checkOrderStates)[order.state] ?? { text: '', tone: 'muted' }

/** What it is about, in one line. */
export const subjectOf = (order: ReviewOrder) =>
  isDataOrder(order) ? [order.problemType, order.description].filter(Boolean).join('-') : order.questions

export const timeOf = (order: ReviewOrder) => (isDataOrder(order) ? order.reportTime : order.distributionDate)
