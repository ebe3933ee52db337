/*
 * Runs each action of useLegacyActions against a faked server and faked screens, and compares
 * everything that happened with a list. Requests, messages, stored photos and navigation all go
 * into the one array happened, so their order is tested as well as their content. The array is
 * emptied and the user signed in anew before each case.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { deviceIotFacade } from '@/net/deviceIotFacade'
import { createSteps } from '@/net/steps'
import { userStore } from '@/session/userStore'
import type { ListedLegacyOrder } from '../vocabulary'
import { useLegacyActions } from './legacyActions'
import { emptyAnswers, type LegacyAnswers } from './legacyPage'

/** What was sent, what the user was told, and where they were led. */
const happened: unknown[] = []
// Vitest lifts these mocks above the imports. That works with happened because it is touched only
// when a faked function is called, not while the mock is set up. The rest of the module stays
// real.
vi.mock('@/shell/dialogs', async (load) => ({
  ...(await load<object>()),
  toast: async (words: string) => void happened.push(words),
}))
vi.mock('@/shell/navigation', async (load) => ({
  ...(await load<object>()),
  useScreen: () => {},
  // Fires popstate too, as a browser does on going back, so that listeners for it run here as
  // well.
  goBack() {
    happened.push('←')
    dispatchEvent(new Event('popstate'))
  },
  openScreen: async (name: string, { query }: { query: object }) => void happened.push({ [name]: query }),
}))
// Keeps one line for each group, such as 'deviceMove_handle H1 1' for one photo kept under H1.
vi.mock('@/components/photos/storePhotoGroups', () => ({
  storePhotoGroups: async (_: string, groups: { bizType: string; bizId: string; photos: unknown[] }[]) =>
    void happened.push(...groups.map(({ bizType, bizId, photos }) => `${bizType} ${bizId} ${photos.length}`)),
}))

/**
 * Typed as if all were one name, so that a single mockImplementation fits every request in the
 * loop.
 */
const requests = [
  'startProcessDeviceErrorOld',
  'handleDeviceMove',
  'handleDeviceTakeDown',
  'processCompletedAssistApply',
  'reviewDeviceMove',
  'reviewDeviceTakeDown',
  'deviceErrorReview',
  'reviewDataErrorDelay',
  'addWorkFlowCommentOld',
] as 'handleDeviceMove'[]

beforeEach(() => {
  // Emptied in place, because the mocks hold on to this very array.
  happened.length = 0
  userStore.setUserInfo({ id: '15', name: '谢军', loginName: 'fengongsitou' })
  // Both roles are held on purpose: the reviews of moves and take-downs below expect step 1, the
  // one of the branch head.
  userStore.setUserRoles([{ codeId: 'facility-admin' }, { codeId: 'sub-facility-admin-head' }])
  for (const name of requests) {
    vi.spyOn(deviceIotFacade, name).mockImplementation(async (sent) => {
      happened.push({ [name]: sent })
      // This id comes back in the expected photo lines, which shows that photos are kept under the
      // id of the answer and not under the order's own L1.
      return { id: 'H1' }
    })
  }
})

const workNo = 'W1'
const order = (reportType: number, state: number) => ({ id: 'L1', workNo, reportType, state }) as ListedLegacyOrder
const answered = (more: Partial<LegacyAnswers>) => ({ ...emptyAnswers(), ...more })
const photos = [{ url: '', file: new Blob(['photo']) }]
const handlePersonId = '15'
/**
 * What the opinion '再等等' is expected to be sent as, with its prefix.
 */
const opinion = { addWorkFlowCommentOld: { workNo, description: '审核意见: 再等等', commentatorId: '15' } }

type Actions = ReturnType<typeof useLegacyActions>

// Each case gives its name, the order, the answers that differ from empty ones, the action to run
// and all that should happen, in order. A case that lists only a message also proves that no
// request was sent.
test.each<[what: string, ListedLegacyOrder, Partial<LegacyAnswers>, (actions: Actions) => unknown, unknown[]]>([
  [
    'a fault is begun',
    order(5, 0),
    {},
    (actions) => actions.startProcessDeviceError(true),
    [{ startProcessDeviceErrorOld: { workNo, handlePersonId } }, '提交成功', '←'],
  ],
  [
    'a move is done, without the reason for calling it off',
    order(1, 2),
    { photos, handleDescription: '未用' },
    (actions) => actions.handleDone(true),
    [{ handleDeviceMove: { workNo, handlePersonId, action: true } }, 'deviceMove_handle H1 1', '处理成功', '←'],
  ],
  [
    'a take-down is called off without photos',
    order(2, 2),
    { handleDescription: '仍在使用' },
    (actions) => actions.handleDone(false),
    [
      { handleDeviceTakeDown: { workNo, handlePersonId, action: false, handleDescription: '仍在使用' } },
      'deviceTakeDown_handle H1 0',
      '处理成功',
      '←',
    ],
  ],
  [
    'a take-down needs a photo',
    order(2, 2),
    { handleDescription: '完成' },
    (actions) => actions.handleDone(true),
    ['请选择现场图片'],
  ],
  [
    'calling off needs a reason',
    order(1, 2),
    { photos, handleDescription: ' ' },
    (actions) => actions.handleDone(false),
    ['请填写取消原因'],
  ],
  [
    'help is done at no particular time',
    order(3, 2),
    {},
    (actions) => actions.handleDone(true),
    [
      { processCompletedAssistApply: { workNo, handlePersonId, handleDate: '', handleDescription: '' } },
      'assistApply_processCompleted H1 0',
      '处理成功',
      '←',
    ],
  ],
  [
    'what is overdue is finished on another screen',
    order(5, 1),
    {},
    (actions) => actions.handleDone(true),
    [{ handleDone: { reportType: 5, workNo, isOverdue: true, orderData: order(5, 1) } }],
  ],
  [
    'an administrator who heads a branch judges as its head',
    order(1, 3),
    {},
    (actions) => actions.orderReview(true),
    [{ reviewDeviceMove: { workNo, action: true, step: 1, reviewPersonId: '15' } }, '审核成功', '←'],
  ],
  [
    'a take-down is refused with an opinion',
    order(2, 3),
    { opinion: '再等等' },
    (actions) => actions.orderReview(false),
    [{ reviewDeviceTakeDown: { workNo, action: false, step: 1, reviewPersonId: '15' } }, opinion, '审核成功', '←'],
  ],
  ['a refusal needs one', order(5, 3), { opinion: ' ' }, (actions) => actions.orderReview(false), ['请填写审批意见']],
  [
    'more time is granted with an opinion too',
    order(4, 3),
    { opinion: '再等等' },
    (actions) => actions.delayReview(true),
    [{ reviewDataErrorDelay: { workNo, action: true, delayReviewPersonID: '15' } }, opinion, '审核成功', '←'],
  ],
])('%s', async (_, given, answers, run, expected) => {
  // Every case gets steps of its own, so nothing done in one is remembered in the next.
  await run(useLegacyActions({ order: given, answers: answered(answers), steps: createSteps() }))
  expect(happened).toEqual(expected)
})
