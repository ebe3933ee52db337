/*
 * Describes one form in four parts that must agree: its empty answers, the rows to show, the
 * checks before sending and the record that is sent. The switch isAutoOnline splits it into a
 * repair and a device that came back, and rows, checks and record each follow that switch. A field
 * added to one branch therefore has to be shown, checked and sent in that same branch. Name and
 * phone come from userStore, not from the form.
 */
import dayjs from 'dayjs'
import { nowAs } from '@/components/form/dates'
import { isBlank, withSeconds, type Check, type FormRow } from '@/components/form/formRows'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import type { HandlingRecord } from '@/net/deviceIotService'
import type { Id } from '@/net/serviceTable'
import { userStore } from '@/session/userStore'
import { userId } from '../parts/requestsByWorkNo'

/** What the operations unit tells about a repair. */
export const emptyHandling = () => ({
  /** The device came back by itself, so there is little to tell. */
  isAutoOnline: false,
  autoOnlineDetails: '设备自动上线',
  handleDate: nowAs('datetime'),
  reason: '',
  handleMethod: '',
  /** The part that was replaced. */
  handleDetail: '',
  handleDescription: '',
  uploadPicData: { imgList: [] as PickedPhoto[] },
})
export type HandlingForm = ReturnType<typeof emptyHandling>

/**
 * These texts are both what is shown and what is sent. needsMethod compares with '设备无异常', so that
 * text has to change in both places at once.
 */
const reasons = [
  '设备无异常',
  '电池没电',
  '电池故障',
  '探头故障',
  '通讯卡故障',
  '信号强度问题',
  '现场环境影响',
  '主机故障',
  '第三方破坏',
  '太阳能控制器故障',
  '其他',
]
/**
 * needsPart compares with '更换部件' in the same way.
 */
const methods = ['更换全套设备', '更换部件', '更换太阳能控制器', '修改设备参数', '清理垃圾', '其他']
const parts = ['探头', '主机', '通讯卡', '通讯模组', '其他']

const isAutoOnline = (form: HandlingForm) => form.isAutoOnline
const isRepair = (form: HandlingForm) => !form.isAutoOnline
/**
 * Also true while no reason is picked yet, so the row for the method is there from the start.
 */
const needsMethod = ({ reason }: HandlingForm) => reason !== '设备无异常'
const needsPart = ({ handleMethod }: HandlingForm) => handleMethod === '更换部件'

/**
 * A function rather than a constant, so that the earliest time is midnight of the day on which the
 * rows are built.
 */
export const handlingRows = (): FormRow<HandlingForm>[] => [
  { label: '已自动上线', as: 'switch', field: 'isAutoOnline' },
  { label: '处理时间', as: 'time', field: 'handleDate', earliest: dayjs().format('YYYY-MM-DD 00:00'), shown: isRepair },
  {
    label: '故障原因',
    as: 'sheet',
    field: 'reason',
    options: reasons,
    required: true,
    placeholder: '请选择故障原因',
    shown: isRepair,
  },
  {
    label: '处置方式',
    as: 'sheet',
    field: 'handleMethod',
    options: methods,
    required: true,
    placeholder: '请选择处置方式',
    shown: (form) => isRepair(form) && needsMethod(form),
  },
  {
    label: '更换部件',
    as: 'sheet',
    field: 'handleDetail',
    options: parts,
    required: true,
    placeholder: '请选择部件',
    shown: (form) => isRepair(form) && needsPart(form),
  },
  { label: '处理人', text: () => userStore.getUserInfo()?.name },
  { label: '处理人电话', text: () => userStore.getUserInfo()?.phone },
  { label: '处理详情', as: 'area', field: 'handleDescription', max: 100, required: true, shown: isRepair },
  { label: '处理详情', as: 'area', field: 'autoOnlineDetails', max: 100, required: true, shown: isAutoOnline },
]

/**
 * The first half is true when something is missing, and the second half is what the user is then
 * told.
 */
const photos: Check<HandlingForm> = [({ uploadPicData }) => !uploadPicData.imgList.length, '请选择图片']

const repairChecks: Check<HandlingForm>[] = [
  [({ reason }) => !reason, '请选择故障原因'],
  [(form) => needsMethod(form) && !form.handleMethod, '请选择处置方式'],
  [(form) => needsPart(form) && !form.handleDetail, '请选择更换部件'],
  [({ handleDescription }) => isBlank(handleDescription), '请填写处理详情'],
  photos,
]
const autoOnlineChecks: Check<HandlingForm>[] = [
  photos,
  [({ autoOnlineDetails }) => isBlank(autoOnlineDetails), '请填写处理详情'],
]
export const handlingChecks = (form: HandlingForm) => (isRepair(form) ? repairChecks : autoOnlineChecks)

/** What was picked before its line went out of sight is sent all the same. */
const repair = ({ handleDate, reason, handleMethod, handleDetail, handleDescription }: HandlingForm) => ({
  handleDate: withSeconds(handleDate) || nowAs('second'),
  reason,
  handleMethod,
  handleDetail,
  handleDescription,
})

/**
 * The form's handleDate is not used here: the time is that of sending. Reason and method are
 * fixed, and autoOnlineDetails takes the place of handleDescription.
 */
const autoOnline = ({ autoOnlineDetails }: HandlingForm) => ({
  handleDate: nowAs('second'),
  reason: '信号弱',
  handleMethod: '自动上线',
  handleDescription: autoOnlineDetails,
})

/** What is kept of it, in the name of the signed-in user. */
export const handlingRecord = (workNo: Id, form: HandlingForm): HandlingRecord => ({
  workNo,
  handlerUserId: userId(),
  handlePerson: userStore.getUserInfo()?.name ?? '',
  handlePersonPhone: userStore.getUserInfo()?.phone ?? '',
  ...(isRepair(form) ? repair(form) : autoOnline(form)),
})
