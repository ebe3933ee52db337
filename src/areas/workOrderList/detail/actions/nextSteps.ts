import { isLike, type Like } from '@/components/workflow/rights'
import type { OrderMove, OrderSubState, OrderType } from '@/net/deviceIotService'

/** Where an order goes next. */
export type Step = Pick<OrderMove, 'state' | 'subState'>

export const completed: Step = { state: '已完成', subState: '已完成' }
const cancelled: Step = { state: '已取消', subState: '已取消' }
export const atMaintainer: Step = { state: '处理中', subState: '待运维单位处理' }
export const unhandled: Step = { state: '未处理', subState: '待运维单位处理' }
/** Where a fault waits for the take-down of its device. */
export const suspended: Step = { state: '待审核', subState: '申请下线中' }
const atInformation: Step = { state: '待审核', subState: '待信息部审核' }

/** What comes of a device that is to be moved or removed: by those who do it, and by those who look whether it is so. */
export type Outcome = 'done' | 'calledOff' | 'confirmed' | 'denied'

interface Handling {
  step: Step
  /** What the order's trail says of it. */
  word?: string
  /** What has to be filled in for it. */
  needs?: 'photos' | 'reason'
}

const handlings = (confirming: OrderSubState): Record<Outcome, Handling> => ({
  done: { step: { state: '处理中', subState: confirming }, word: '处理完成', needs: 'photos' },
  calledOff: { step: cancelled, word: '已取消', needs: 'reason' },
  confirmed: { step: completed, word: '已完成' },
  // The trail gets an opinion instead.
  denied: { step: atMaintainer, needs: 'reason' },
})

/** Moves and take-downs: how each goes on, and what is different about them. */
export const deviceJobs = {
  1: {
    handlings: handlings('待用户确认'),
    form: 'formDeviceMove',
    photos: [['deviceMove_handle_qy', 'imgList']],
    photosMissing: '请选择图片',
  },
  2: {
    handlings: handlings('待信息部确认'),
    form: 'formDeviceTakeDown',
    photos: [
      ['deviceTakeDown_handle_cc', 'imgList'],
      ['deviceTakeDown_handle_cf', 'imgList2'],
    ],
    photosMissing: '请选择完整图片',
  },
} as const

interface Review {
  reportType: OrderType
  subState?: OrderSubState
  approved: boolean
}

/** The first line that fits a review says where it takes the order. */
const reviews: [when: Like<Review>, step: Step][] = [
  [{ approved: true, reportType: 1, subState: '待运维单位审核' }, atInformation],
  [{ approved: true, reportType: 2, subState: '待用户审核' }, atInformation],
  [{ approved: true, reportType: [1, 2] }, atMaintainer],
  [
    { approved: true, reportType: 5 },
    { state: '待审核', subState: '待评分' },
  ],
  [{ approved: false, reportType: [1, 2] }, cancelled],
  [{ approved: false, reportType: 5 }, atMaintainer],
]

export const stepAfterReview = (review: Review) => reviews.find(([when]) => isLike(review, when))?.[1]
