/*
 * Checks what the user sees when the server has done its work but the answer never arrives. Each
 * test opens a record, orders a single lost answer for one path just before the deciding press,
 * and confirms. It then expects the new state on the screen, and some tests also read the
 * sandbox's own data, which shows that the request did take effect.
 */
import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { filings } from '../../sandbox/services/unitList/filings'
import { orderTrouble } from '../../sandbox/trouble'
import { button as filingButton, panel } from '../facility/steps'
import * as ledger from '../regulatoryLedger/steps'
import { expect, test } from '../support/fixtures'
import { answer, button, press, region } from '../support/locators'
import { entry, openFilings } from '../unitList/steps'

/** After a lost answer the user finds what the server holds: on the screen, and in the list behind it. */

const lose = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })

test('a record of supervision that was audited without an answer shows as such', async ({ page }) => {
  await ledger.openList(page, 'jianguanpz')
  await ledger.openUnit(page, '石牌小学')
  await ledger.openRecord(page, '待片长审核')
  lose('unitRegulation/regulationAudit')
  await press(ledger.detail(page), '通过')
  await answer(page, '确定通过该监管信息吗？', '确定')
  await expect(button(page, /监管信息.*待(运营调度部|监测中心)审核/)).toBeVisible()
  // The screen alone could show a stage that was never stored, so the sandbox's record has to have
  // left '3' too.
  expect(regulationsOf('SP-unit3')[0]!.auditStatus).not.toBe('3')
})

test('a record of supervision that was deleted without an answer is gone', async ({ page }) => {
  await ledger.openList(page, 'jianguanyuan')
  await ledger.openUnit(page, '石牌工业园')
  await ledger.openRecord(page, '未通过')
  lose('unitRegulation/delete')
  await press(ledger.detail(page), '删除')
  await answer(page, '删除后无法恢复', '确定')
  await expect(ledger.detail(page)).toBeHidden()
  // Waits for the unit before the records are counted, since a screen that is still empty would
  // have no such record either.
  await expect(region(page, '石牌工业园')).toBeVisible()
  await expect(button(page, /监管信息.*未通过/)).toHaveCount(0)
})

test('a unit that was related to its filing without an answer shows as such', async ({ page }) => {
  await ledger.openList(page, 'jianguanyuan')
  await ledger.openUnit(page, '乙单元')
  await press(page, '关联备案')
  lose('uploadUnitFileLog/relateUnit')
  await press(page.getByRole('article').filter({ hasText: '乙单元（达标创建）' }), '关联备案')
  await answer(page, '关联到备案', '确定')
  await answer(page, '请先查看确认', '确定')
  await expect(button(page, 'PDF下载')).toBeVisible()
  // Closing the unit uncovers the list, which has to know about the relation as well.
  await press(region(page, '乙单元'), '关闭')
  await expect(ledger.list(page).getByRole('article')).toContainText('达标')
  expect(yearUnit('unit2').applyNo).toBeTruthy()
})

test('a filing is recognised though an answer is lost on the way', async ({ page }) => {
  // Set before the list is opened, so that the page loads the filing with this mark already in
  // place.
  filings.value.find(({ unitName }) => unitName === '甲单元')!.unitRltMark = '污水外运'
  await openFilings(page, 'beianjingli')
  await entry(page, '甲单元').click()
  await filingButton(page, '同意认定').click()
  await page.getByRole('radio', { name: '是' }).click()
  lose('uploadUnitFileLog/verifyDownload')
  await filingButton(page, '提交').click()
  await expect(panel(page, '甲单元')).toContainText('已认定')
})
