import type { FileRecord } from '@/components/photos/storedFiles'
import type { District, OrderSave, PatrolImg, ProjectFixOrder } from './fixLedgerService'
import type { Selected } from './links'

export const routinePatrol = '日常巡查'
const repairs = ['需要维修', '大中修', '小修', '抢修抢险', '无修复条件']
const ownRepairs = ['需要修复', '外因无法修复']

/** What tells the two ledgers apart, by `orderType`. Their forms differ in `rows.ts`. */
export const ledgers = {
  1: {
    title: '交办台账列表',
    handleModes: [routinePatrol, '缺陷点不存在', ...repairs],
    engineeringModes: repairs,
    receptions: ['已接收', '未接收'],
    linkingHint: '请在地图中点击存在隐患的管网',
    /** Patrol users keep watch over its defects, with photos. */
    isPatrolled: true,
    takesNewEntries: false,
    afterEdit: 'read',
  },
  2: {
    title: '巡检台账列表',
    handleModes: [routinePatrol, '无需修复', ...ownRepairs],
    engineeringModes: ownRepairs,
    receptions: ['管网已接收', '管网未接收'],
    linkingHint: '请关联管网',
    isPatrolled: false,
    takesNewEntries: true,
    afterEdit: 'list',
  },
} as const
export type OrderType = keyof typeof ledgers

export interface LedgerUser {
  hasRole: (code: string) => boolean
  position?: string
}

export function rightsOf(orderType: OrderType, { hasRole, position = '' }: LedgerUser) {
  const ledger = ledgers[orderType]
  const isEngineering = hasRole('gcwx-gcb')
  const isDispatch = !isEngineering && hasRole('gcwx-ddb')
  const isDepartLeader = ['分公司/片区负责人', '分公司/巡查员'].includes(position)
  const isXcUser = ledger.isPatrolled && hasRole('xc-user')
  return {
    isEngineering,
    isDispatch,
    isXcUser,
    handleModes: isEngineering ? ledger.engineeringModes : ledger.handleModes,
    /** The engineering department sees only what is to be repaired. */
    defaultHandleMode: isEngineering ? ledger.engineeringModes.join() : '',
    mayAdd: ledger.takesNewEntries && isDepartLeader,
    mayLink: isEngineering || isDepartLeader || isXcUser,
    mayEdit: ({ rltPipeNum }: ProjectFixOrder) =>
      isXcUser || (Boolean(rltPipeNum) && (isEngineering || isDispatch || isDepartLeader)),
  }
}
export type Rights = ReturnType<typeof rightsOf>

/** The photo groups of an entry that this user sees. Those of a new entry are taken by whoever makes it. */
export const photoFieldsOf = (entry: ProjectFixOrder, { isDispatch, isEngineering }: Rights) =>
  [
    { label: '环境照片', bizType: 'ProjectFix_Pic_Environment', shown: isDispatch || entry.orderType === 2 },
    { label: '缺陷点照片', bizType: 'ProjectFix_Pic_Risk', shown: isDispatch || entry.orderType === 2 },
    { label: '修复后照片', bizType: 'ProjectFix_Pic_AfterFix', shown: isEngineering && entry.hasChange === 1 },
  ].filter(({ shown }) => shown)

export const auditTexts: Record<number, string> = { 0: '已审核', 1: '未提交', 2: '待审核', [-2]: '审核不通过' }

/** Taking a stored photo away leaves its file alone, so that "取消" can bring it back. */
export const shownPhotoOf = ({ imgId, imgFileId }: PatrolImg): FileRecord[] =>
  imgId ? [{ id: imgId, fileId: imgFileId, status: 'success', isNotDelete: true }] : []

/** A photo that was owed or rejected goes to the audit once another one takes its place. */
export function withPhoto(stored: PatrolImg, photo?: FileRecord): PatrolImg {
  const isAwaited = [1, -2].includes(stored.auditStatus) && photo?.id && photo.id !== stored.imgId
  return {
    ...stored,
    imgId: photo?.id ?? '',
    imgFileId: photo?.fileId ?? '',
    auditStatus: isAwaited ? 2 : stored.auditStatus,
  }
}

export const saveOf = ({ patrolImgList, ...entry }: ProjectFixOrder): OrderSave =>
  ledgers[entry.orderType].isPatrolled ? { ...entry, patrolImgJson: JSON.stringify(patrolImgList ?? []) } : entry

export function newEntry(
  first: Selected,
  { districtName, area }: District,
  { address, userName, time }: Record<'address' | 'userName' | 'time', string>,
): ProjectFixOrder {
  const unknown = [
    'sn',
    'riskName',
    'riskLevel',
    'riskDistance',
    'needChangeTime',
    'hasChangeTime',
    'handleMode',
    'remark',
  ]
  return {
    ...Object.fromEntries(unknown.map((field) => [field, ''])),
    orderType: 2,
    region: districtName,
    roadName: address,
    address,
    district: area ?? '',
    company: area?.slice(0, 2) ?? '',
    pipeId: first.usid,
    pipeSize: String(first.width ?? ''),
    material: first.material,
    pipeLength: String(first.length ?? ''),
    rltPersonName: userName,
    rltPipeTime: time,
    createTime: time,
    dataSource: '日常巡检发现',
    taskSource: '日常巡检发现',
    documentNo: '/',
    facilityReceive: Number(first.spot) === 1 ? '管网已接收' : '管网未接收',
  }
}
