/*
 * Tests the editor as a whole: an order is opened, its tabs are filled and checked, and the result
 * is compared with what goes out. Cases that use `open` start from the `complete` order and
 * override single fields, so a reported fault comes from the override. Calls to the service are
 * replaced by spies. Later cases cover lost answers, the crew's photos, the acceptance, and a
 * stored cover that loads late or not at all.
 */
import { expect, test, vi } from 'vitest'
import {
  coverRepairService,
  type CoverCodeInfo,
  type CoverRepairDict,
  type CoverRepairOrder,
} from '@/net/coverRepairService'
import { RequestFailure } from '@/net/requestFailure'
import { userStore } from '@/session/userStore'
import type { Order } from '../order'
import { createEditor } from './editor'
import type { PageType } from './pageTypes'
import { bears, changeOf, draftOf, findSaved, isChanged, type Evidence } from './sending'

/**
 * Values count from '1', so '计划' and '外委' are both '1' in their lists. The orders below refer to
 * these numbers.
 */
const listOf = (...texts: string[]) => texts.map((text, at) => ({ text, value: String(at + 1) }))
const dict = {
  orderTypeList: listOf('计划', '应急', '其他工单'),
  dispatchWayList: listOf('外委', '自有', '维管', '其他'),
} as CoverRepairDict
/**
 * The kinds of photo run before, seat, inside. The photo fields follow this order and not that of
 * the codes in the work order.
 */
const dictList = [
  ['problemDescribe', 'problemDescribe090', '其他'],
  ['taskSource', 'patrol', '巡查'],
  ['describe', 'describe004', '修路___平方米'],
  ['needPhotograph', 'before', '维修前照片'],
  ['needPhotograph', 'seat', '井座'],
  ['needPhotograph', 'inside', '井内'],
].map(([dictGroup = '', code = '', dictName = '']) => ({ dictGroup, code, dictName }))

/**
 * Passes the checks of all writing tabs as it stands. The limit is in hours: 10 becomes 10 / 24
 * days in the form and must come back as 10.
 */
const complete: Order = {
  id: 5,
  company: '中',
  district: '天河',
  zone: '片区1',
  address: '泰城路',
  problemDescribe: '被车压裂',
  orderType: '1',
  timeLimit: 10,
  dispatchWay: '2',
  taskSource: 'patrol',
  facilityType: '窨井',
  wellSort: '污水',
  coverType: 'iron',
  roadType: 'tar',
  repairContent: 'swap',
  describeCode: 'describe004',
  describe: '修路_1.5_平方米',
  sendOrderImg: 'seat,before',
  uploadFileList: [
    { id: 1, bizType: 'before' },
    { id: 2, bizType: 'before' },
    { id: 3, bizType: 'seat' },
  ],
}
/**
 * The override is shallow, so a given `uploadFileList` replaces the whole list.
 */
const open = (pageType: PageType, fields: Order = {}) =>
  createEditor({ pageType, dict, dictList, originOrder: { ...complete, ...fields } })

test('an untouched order is sent as it came, with its photos', () => {
  // Way '2' is not outsourced, so the section goes out empty, and the null batch number becomes an
  // empty text.
  const editor = open('edit', { section: 'one', coverBatchNo: null as never })
  expect(editor.checkAllData()).toBeUndefined()
  const fields = { ...complete }
  // The photos go out as ids in `lstFileUpload` and not as records.
  delete fields.uploadFileList
  expect(draftOf(editor.order, true)).toMatchObject({
    ...fields,
    coverBatchNo: '',
    section: '',
    status: 4,
    lstFileUpload: '1,2,3',
  })
})

// The first order lacks a zone and a type, yet only the fault of the earlier tab is told. The
// numeric `dispatchWay` must count as outsourced just like the text '1'. An unknown kind of photo
// still counts as chosen in the opinion tab, so its fault shows up among the photos.
test.each<[Order, string]>([
  [{ zone: '', orderType: '' }, '基本信息-片区不能为空'],
  [{ problemDescribe: 'problemDescribe090' }, '工单类型-问题描述-其他描述不能为空'],
  [{ timeLimit: 0 }, '工单类型-处理时限需大于0'],
  [{ taskSource: '' }, '工单类型-任务来源不能为空'],
  [{ dispatchWay: 1 }, '处理意见-派单标段不能为空'],
  [{ describe: '修路_0_平方米' }, '处理意见-超标准需求或维修量不能小于0.1'],
  [{ sendOrderImg: 'unknown' }, '拍照-维修前照片不能为空'],
  [{ uploadFileList: [{ id: 1, bizType: 'before' }] }, '拍照-维修前照片需一张井盖近景、一张含井盖街景'],
])('%j is stopped by %s', (fields, message) => {
  expect(open('edit', fields).checkAllData()?.message).toBe(message)
})

test('only web orders are offered the other type and way', () => {
  const offered = (fields: Order) =>
    JSON.stringify(open('edit', fields).tabs.orderType.rows.filter(({ as }) => as === 'chips'))
  expect(offered({})).not.toMatch(/其他|维管/)
  // One match comes from '其他工单' among the types, the other from '其他' among the ways. '维管' is not
  // offered to web orders either.
  expect(offered({ reportClient: 'web' }).match(/其他|维管/g)).toEqual(['其他', '其他'])
})

test('other kinds of photo empty those of a draft', () => {
  const editor = open('edit')
  // The kinds go from 'seat,before' to 'before'. Although `before` stays, its two photos are
  // emptied as well, so they are what is missing.
  editor.tabs.processingOpinion.form.sendOrderImg = ['before']
  expect(editor.checkAllData()?.message).toBe('拍照-维修前照片不能为空')
})

test('a change of opinion needs photos of the new kinds, and drops those of the old', () => {
  const editor = open('editProcessingOpinion')
  // Writing untouched forms back must give the same texts, 'seat,before' in its own order and
  // '修路_1.5_平方米' included, or the step would count as a change.
  editor.checkAllData()
  expect(isChanged(editor.order, editor.originOrder)).toBe(false)

  editor.tabs.processingOpinion.form.sendOrderImg = ['before', 'inside']
  expect(editor.checkAllData()?.message).toBe('拍照-井内不能为空')
  // `before` is field 0 and `inside` field 1, as in the dictionary.
  const { photos } = editor.tabs.takePictures.cards.value[0]!.fields[1]!
  photos.push({ status: 'uploading' })
  expect(editor.checkAllData()?.message).toBe('拍照-井内有图片正在上传，请稍候')
  photos[0]!.status = 'failed'
  expect(editor.checkAllData()).toBeUndefined()
  photos[0]!.id = '9'
  editor.checkAllData()
  // Photo 3 belonged to `seat`, which is no longer asked for, so it is the one to delete. Photos 1
  // and 2 stay with `before`.
  expect(changeOf(editor.order)).toMatchObject({ sendOrderImg: 'before,inside', addFileIds: '9', delFileIds: '3' })
})

// Apart from the first, each case differs from the sent order in a single point, which must be
// enough to reject it. Sending began at 09:59, so an order reported at 09:00 cannot stem from it.
test.each<[string, Order, boolean]>([
  ['that bears all of it', {}, true],
  ['from before', { reportTime: '2026-05-01 09:00:00' }, false],
  ['of a colleague', { reportPersion: '曹立' }, false],
  ['about something else', { problemDescribe: '井盖丢失' }, false],
  ['that is only saved', { status: '2' }, false],
  ['with other photos', { uploadFileList: [{ id: 1, bizType: 'before' }] }, false],
])('after a lost answer an order %s is taken for the one that was sent: %j', async (_, fields, isOwn) => {
  vi.spyOn(userStore, 'getUserInfo').mockReturnValue({ name: '许文' } as never)
  // A new order has no id yet, so it can only be recognised by its content.
  const editor = open('add', { id: undefined })
  editor.updateAllData()
  const draft = draftOf(editor.order, true)
  const stored = {
    ...complete,
    id: 9,
    status: '3',
    reportTime: '2026-05-01 10:00:00',
    reportPersion: '许文',
    ...fields,
  }
  vi.spyOn(coverRepairService, 'getCoverRepairByWell').mockResolvedValue([stored as CoverRepairOrder])
  expect(await findSaved(draft, '2026-05-01 09:59:00')).toBe(isOwn ? stored : undefined)
})

// Empty evidence rules nothing out. The ids must all be stored: '1,7' fails because the order
// holds only photos 1 and 2.
test.each<[Evidence, boolean]>([
  [{}, true],
  [{ lstUploadId: '1,2' }, true],
  [{ lstUploadId: '1,7' }, false],
  [{ auditRemark: '照片不清' }, true],
  [{ auditRemark: '请核对保修期' }, false],
])('after a lost answer a step with %j is told from that of a colleague', (evidence, isOwn) => {
  const now: Order = {
    status: '-3',
    processList: [{ nowStatus: '3', nextStatus: '-3', auditRemark: '照片不清' }],
    uploadFileList: [1, 2].map((id) => ({ id, bizType: 'check' })),
  }
  expect(bears(now, evidence)).toBe(isOwn)
})

test('the crew is not held up by an order without kinds before the repair', () => {
  // The opinion tab requires these kinds, but this page edits only the photos, so the crew could
  // not add them.
  expect(open('editTakePictures', { sendOrderImg: '' }).checkAllData()).toBeUndefined()
})

// The second record lacks `lstUploadId` and the third is no JSON. Both must show nothing instead
// of breaking the tab.
test.each([
  ['{"checkPass":"否","notPassReason":"异响","lstUploadId":"4,5"}', 2],
  ['{"checkPass":"否"}', undefined],
  ['异响', undefined],
])('the previous acceptance %s shows %s photos', (changeData, count) => {
  const { previous } = open('editAcceptance', { processList: [{ nowStatus: '9', nextStatus: '-9', changeData }] }).tabs
    .acceptance
  expect(previous?.photos.length).toBe(count)
})

test('a stored cover is found though the option lists fail, and keeps its serial', async () => {
  for (const list of ['getCommonsDict', 'getReceiveUserOrg', 'getAllbatchCode'] as const) {
    vi.spyOn(coverRepairService, list).mockRejectedValue(new RequestFailure('繁忙'))
  }
  const stored = {
    id: 3,
    codeNo: 'JG1',
    productCompany: 'a',
    batchNo: 'b',
    wellNameAndSize: 'c',
    constructionCompany: 'd',
    useNum: 1.5,
  }
  vi.spyOn(coverRepairService, 'getCodeInfoByCoverRepairId').mockResolvedValue([stored as CoverCodeInfo])
  const editor = open('editTakePictures', {
    coverTypeStr: '甲供井盖',
    uploadFileList: [{ id: 8, bizType: 'jgjgQrCode' }],
  })
  // The lookup ends some time after opening, hence the polling. A fault about the count 1.5 can
  // only come from the loaded cover.
  await expect.poll(() => editor.checkAllData()?.message).toBe('甲供井盖-数量只能输入整数')

  // Blanks typed over the serial must not lose it: the order still gets 'JG1', under the id of the
  // stored cover.
  Object.assign(editor.tabs.takePictures.binding!.form, { useNum: 1, codeNo: '  ' })
  editor.checkAllData()
  expect(editor.order.jgWellInfo).toMatchObject({ id: 3, codeNo: 'JG1' })
})

test('no step is taken before it is known whether a cover is stored', async () => {
  for (const list of ['getCommonsDict', 'getReceiveUserOrg', 'getAllbatchCode'] as const) {
    vi.spyOn(coverRepairService, list).mockResolvedValue([])
  }
  // The first call fails and later ones find no cover, so the lookup passes through loading,
  // failed and, after the reload, nothing stored.
  vi.spyOn(coverRepairService, 'getCodeInfoByCoverRepairId')
    .mockRejectedValueOnce(new RequestFailure('繁忙'))
    .mockResolvedValue([])
  const editor = open('editTakePictures', {
    coverTypeStr: '甲供井盖',
    uploadFileList: [{ id: 8, bizType: 'jgjgQrCode' }],
  })
  const message = () => editor.checkAllData()?.message
  expect(message()).toBe('甲供井盖-信息正在加载，请稍候')
  await expect.poll(message).toBe('甲供井盖-信息没有加载成功，请重新加载')
  await editor.tabs.takePictures.binding!.lookup.reload()
  expect(message()).toBeUndefined()
})

test('a repair can be refused though the stored cover cannot be read', async () => {
  for (const list of ['getCommonsDict', 'getReceiveUserOrg', 'getAllbatchCode'] as const) {
    vi.spyOn(coverRepairService, list).mockResolvedValue([])
  }
  vi.spyOn(coverRepairService, 'getCodeInfoByCoverRepairId').mockRejectedValue(new RequestFailure('繁忙'))
  const editor = open('editAcceptance', { coverTypeStr: '甲供井盖' })
  const { form } = editor.tabs.acceptance
  form.checkPass = true
  await expect.poll(() => editor.checkAllData()?.message).toContain('信息没有加载成功')
  // The lookup is still in its failed state. Only the verdict changes, and that lifts the need for
  // the cover.
  Object.assign(form, { checkPass: false, notPassReason: '井盖松动' })
  expect(editor.checkAllData()).toBeUndefined()
})
