/*
 * Plays two courses of a unit's filing in the browser against the sandbox: an approval that first
 * needs a marked connection point, and a refusal proposed on one phone and confirmed on another.
 * Taps on the screen are followed by checks of the sandbox's own lists, filings and connectPoints,
 * which show what the requests really changed. orderTrouble is called just before the tap it is
 * meant for, and makes a set number of calls fail or lose their answers. Later steps build on the
 * state left by earlier ones, so they cannot be reordered.
 */
import { connectPoints, filings } from '../../sandbox/services/unitList/filings'
import { orderTrouble } from '../../sandbox/trouble'
import { button, card, inChart, panel, tapAt } from '../facility/steps'
import { answersSlowly } from '../support/answers'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer } from '../support/locators'
import { entry, openFilings, told } from './steps'

/**
 * Looks the filing up anew at each call, so a check sees the list as it stands at that moment. The
 * name must exist, or the caller gets undefined.
 */
const stored = (name: string) => filings.value.find(({ unitName }) => unitName === name)!

test('a manager marks where a unit connects, and recognises it', async ({ page }) => {
  await openFilings(page, 'beianjingli')
  await entry(page, '甲单元').click()
  await button(page, '同意认定').click()
  await told(page, '暂无接驳记录')
  // It was marked as either before, and the marks were taken back.
  const { applyNo } = stored('甲单元')
  // Both old records name the same well as the mark made below, so neither may pass for the new
  // one.
  for (const sort of ['污水', '雨水'])
    connectPoints.value.push({ applyNo, sort, layerName: 'PS_WELL_ZY', usid: 'S3', cuuid: '3', remark: '' })
  await answer(page, '暂无接驳记录', '接驳标记')

  // A household stands here, and must not lead away from the filing.
  await tapAt(page, { x: 42759.5, y: 30216.5 })
  await expect(card(page, 'JH1')).toBeVisible()
  // The well starts without a sort, so the 污水 checked later can come only from this marking.
  inChart('S3')!.fields.sort = ''
  await tapAt(page, { x: 42760, y: 30184 })
  await expect(card(page, 'S3')).toBeVisible()
  await button(card(page, 'S3'), '标记接驳').click()
  await expect(button(page, '提交')).toBeDisabled()
  await page.getByRole('radio', { name: '污水接驳井' }).click()
  // The phone hears neither of the edit nor of the record that hangs on it.
  for (const path of ['pipe2Update/editPointAttribute', 'conPointRlt/save'])
    orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })
  await answersSlowly(page, /queryPipeLayerFeatureByPoint/)
  await button(page, '提交').click()
  await expect(card(page, 'S3')).toContainText('已接驳')
  expect(inChart('S3')?.fields).toMatchObject({ subtype: '接驳井', sort: '污水' })
  // Two old records and one new one. Finding some 污水 record for S3 would prove nothing after a
  // lost answer, since an old one matches too; a third entry shows that the save arrived, and the
  // lack of a fourth that it was not stored twice.
  expect(connectPoints.value.map(({ sort }) => sort)).toEqual(['污水', '雨水', '污水'])

  await page.goBack()
  await button(page, '同意认定').click()
  await page.getByRole('radio', { name: '是' }).click()
  // A refusal with a message must leave the filing at status 2, so that the same form can be sent
  // again.
  orderTrouble({ path: '/vrek/uploadUnitFileLog/verifyDownload', calls: 1, msg: '数据库繁忙' })
  await button(page, '提交').click()
  await told(page, '备案状态修改失败，请联系管理员（数据库繁忙）')
  expect(stored('甲单元').auditStatus).toBe('2')
  // Here the answers are lost, not the work: two in a row go missing, and a single tap must still
  // end in 已认定.
  orderTrouble({ path: '/vrek/uploadUnitFileLog/verifyDownload', calls: 2, lost: true })
  await button(page, '提交').click()
  await expect(panel(page, '甲单元')).toContainText('已认定')
  await told(page, '备案回执号 HZ2601')
  expect(stored('甲单元')).toMatchObject({ auditStatus: '6', isRead: '1' })
})

test('a reviewer proposes a refusal, and the manager confirms it and assigns others', async ({
  page,
  anotherPhone,
}) => {
  await openFilings(page, 'beianyuan')
  await entry(page, '乙单元').click()

  // Names that were not stored do not count as the four persons.
  await button(page, '四人信息').click()
  await button(page, '编辑').click()
  await page.getByRole('textbox', { name: '养护人', exact: true }).fill('何平')
  orderTrouble({ path: '/vrek/uploadUnitFileLog/save', calls: 1, status: 500 })
  await button(page, '提 交').click()
  await told(page, '信息修改失败')
  await button(page, '取 消').click()
  await button(page, '同意认定').click()
  await told(page, '补充“四人”信息。')

  await button(panel(page, '单元信息'), '修改').click()
  const contact = page.getByRole('textbox', { name: '联系人' })
  await contact.fill('林经理')
  // Unlike the 500 above, this save takes effect on the server, so the phone may report neither
  // success nor failure.
  orderTrouble({ path: '/vrek/uploadUnitFileLog/save', calls: 1, lost: true })
  await button(page, '提 交').click()
  await answer(page, '提交结果未知', '确定')
  await button(page, '取消').click()
  // What is edited next begins with what the server holds.
  await button(panel(page, '单元信息'), '修改').click()
  await expect(contact).toHaveValue('林经理')
  await page.getByRole('textbox', { name: '所在街道' }).fill('员村街')
  await button(page, '提 交').click()
  await expect(panel(page, '单元信息')).toContainText('员村街')
  // The second save must carry the contact from the first one along, or it would undo it.
  expect(stored('乙单元')).toMatchObject({ linkman: '林经理', road: '员村街' })

  await button(page, '运行图不通过').click()
  await button(page, '运行图缺少重要排水设施').click()
  for (const name of ['立管', '化粪池']) await page.getByRole('checkbox', { name }).click()
  await button(page, '提 交').click()
  await expect(panel(page, '乙单元')).toContainText('拒绝待确认')

  const manager = await anotherPhone()
  await openFilings(manager, 'beianjingli')
  await manager.getByRole('tab', { name: '待确认' }).click()
  await entry(manager, '乙单元').click()
  await button(manager, '同意').click()
  await answer(manager, '是否同意该备案的审核意见', '确定')
  await expect(panel(manager, '乙单元')).toContainText('拒绝备案')
  // The ticked names are joined with commas and put in brackets behind the reason: 立管 and 化粪池 give
  // (立管,化粪池).
  expect(stored('乙单元')).toMatchObject({ auditStatus: '-2', auditOpinion: '运行图缺少重要排水设施(立管,化粪池)' })

  await button(manager, '上一步').click()
  await manager.getByRole('tab', { name: '待现场复核' }).click()
  await button(manager, '转派任务').click()
  await button(manager, '全选').click()
  await button(manager, '确认转派').click()
  await choose(manager, '处置人', '陆平')
  // The page behind the dialog has a button of the same name, so the search is limited to the
  // dialog.
  await button(manager.getByRole('dialog', { name: '任务转派' }), '确认转派').click()
  await expect(entry(manager, '丙单元')).toContainText('处理人：陆平')
  // 全选 leaves this filing with its handler, while 丙单元 goes to 陆平.
  await expect(entry(manager, '丁单元')).toContainText('处理人：谢安')
})
