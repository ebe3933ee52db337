/*
 * Tests how a user's edits to a stored draft are laid over what a colleague has saved in the
 * meantime. `sent` plays one such case from opening to sending: editor and merge both start from
 * `stored`, while the service answers with the colleague's version. The cases compare what would
 * go out, or the refusal to send.
 */
import { expect, test, vi } from 'vitest'
import { coverRepairService, type CoverRepairDict, type CoverRepairOrder } from '@/net/coverRepairService'
import { createDraftEdit } from './draftEdit'
import { createEditor } from './editor'
import { draftOf } from './sending'

const dictList = ['before', 'seat'].map((code) => ({ dictGroup: 'needPhotograph', code, dictName: code }))
const dict = { orderTypeList: [], dispatchWayList: [] } as unknown as CoverRepairDict
const photos = (...ids: number[]) => ids.map((id) => ({ id, bizType: 'before' }))
const stored = {
  ...{ id: 5, status: '2', wellCuuid: 'CU-1', zone: '片区1', company: '中', district: '天河', address: '泰城路' },
  ...{ problemDescribe: '被车压裂', orderType: '2', timeLimit: 6, dispatchWay: '2', taskSource: '热线' },
  ...{ facilityType: '窨井', wellSort: '污水', coverType: 'iron', roadType: 'tar', repairContent: 'swap' },
  ...{ describeCode: 'd', describe: '', sendOrderImg: 'before', needPhotograph: 'seat', checkImg: 'seat' },
  uploadFileList: photos(1, 2),
} as CoverRepairOrder
type Fields = Partial<CoverRepairOrder>

/** What goes out when the user has changed the road and taken off the first photo, and a colleague something else. */
async function sent(colleague: Fields, isSubmit: boolean) {
  // The JSON copy drops undefined fields, so `zone: undefined` stands for an answer that lacks the
  // field, while a null stays null.
  const answer: CoverRepairOrder[] = JSON.parse(JSON.stringify([{ ...stored, ...colleague }]))
  vi.spyOn(coverRepairService, 'getCoverRepairByWell').mockResolvedValue(answer)
  const opening = { pageType: 'edit' as const, dict, dictList, originOrder: stored }
  const over = createDraftEdit(opening)
  const editor = createEditor(opening)
  editor.tabs.processingOpinion.form.roadType = 'stone'
  // Photo 1 goes, which leaves '2' of '1,2'. Over a colleague's '1,2,3' that gives '2,3'.
  editor.tabs.takePictures.cards.value[0]!.fields[0]!.photos.splice(0, 1)
  // The tabs write to the working order here, and `draftOf` reads that order.
  editor.updateAllData()
  return over(draftOf(editor.order, isSubmit), editor.photos())
}

// Only the case of the photos submits, so its merged order must also pass the check for
// completeness.
test.each<[string, Fields, boolean, object]>([
  ['nothing', {}, false, { lstFileUpload: '2', zone: '片区1' }],
  [
    'what the answer leaves out',
    { zone: undefined, uploadFileList: undefined },
    false,
    { lstFileUpload: '2', zone: '片区1' },
  ],
  ['another field', { zone: '片区2' }, false, { lstFileUpload: '2', zone: '片区2' }],
  ['the same field', { roadType: 'sand' }, false, { roadType: 'stone' }],
  ['the photos', { uploadFileList: photos(1, 2, 3) }, true, { lstFileUpload: '2,3', status: 4 }],
  ['a field that he has emptied', { address: '' }, false, { address: '' }],
  ['a field that was blank', { sewageSystem: '猎德' }, false, { sewageSystem: '猎德' }],
])('after a colleague has changed %s, the own changes lie over his', async (_, colleague, isSubmit, expected) => {
  await expect(sent(colleague, isSubmit)).resolves.toMatchObject({ roadType: 'stone', ...expected })
})

test('a field that nobody has filled in is not sent', async () => {
  expect(await sent({ sewageSystem: null as never }, false)).not.toHaveProperty('sewageSystem')
})

// The status is looked at before anything is merged. The empty address is found only because that
// case submits, which checks the merged order again.
test.each<[string, Fields, boolean, string]>([
  ['submitted it', { status: '3' }, false, '工单已更新，请重新确认'],
  ['left it incomplete', { address: '' }, true, '工单已更新，基本信息-地址不能为空。请先保存，再打开补充'],
])('nothing is sent when a colleague has %s', async (_, colleague, isSubmit, msg) => {
  await expect(sent(colleague, isSubmit)).rejects.toMatchObject({ outdated: true, msg })
})
