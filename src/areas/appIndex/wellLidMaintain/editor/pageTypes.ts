export const tabNames = {
  baseInfo: '基本信息',
  orderType: '工单类型',
  processingOpinion: '处理意见',
  takePictures: '拍照',
  acceptance: '验收',
}
export type TabId = keyof typeof tabNames

interface Layout {
  first: TabId
  /** The tabs that are checked and collected, in this order. The others are only read. */
  edited: TabId[]
  buttons: 'save' | 'cancel' | 'approve'
}

const writing: Layout = {
  first: 'baseInfo',
  edited: ['baseInfo', 'orderType', 'processingOpinion', 'takePictures'],
  buttons: 'save',
}
const approving: Layout = { first: 'processingOpinion', edited: [], buttons: 'approve' }

/** The steps of an order that are taken in the editor. */
export const pageTypes = {
  add: writing,
  edit: writing,
  approvalOrderBeforeSend: approving,
  editProcessingOpinion: {
    first: 'processingOpinion',
    edited: ['processingOpinion', 'takePictures'],
    buttons: 'cancel',
  } as Layout,
  approvalProcessingOpinion: approving,
  editTakePictures: { first: 'takePictures', edited: ['takePictures'], buttons: 'cancel' } as Layout,
  editAcceptance: { first: 'acceptance', edited: ['acceptance'], buttons: 'cancel' } as Layout,
}
export type PageType = keyof typeof pageTypes

export const isWriting = (pageType: PageType) => pageType === 'add' || pageType === 'edit'

export const visibleTabs = (pageType: PageType) =>
  (Object.keys(tabNames) as TabId[]).filter((id) => id !== 'acceptance' || pageType === 'editAcceptance')
