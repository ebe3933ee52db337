/*
 * Takes a reported problem through its whole course: report, audit, rectification, recheck and the
 * audit of the recheck. Staff and auditor work on separate phones, and each finds the report
 * through the household's list under its current state. Answers are lost or refused along the way,
 * and the records must still hold a single report at the end.
 */
import type { Page } from '@playwright/test'
import { rectify, reportsOf } from '../../sandbox/services/sewerage/reports'
import { orderTrouble } from '../../sandbox/trouble'
import { button, panel } from '../facility/steps'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { entry, told } from '../unitList/steps'
import { field, openHousehold, openHouseholds, photosOf } from './steps'

const backInList = (page: Page) => expect(panel(page, '排水户列表')).toBeVisible()

async function openReport(page: Page, household: string, state: string) {
  await openHousehold(page, household)
  await entry(page, state).click()
}

const loses = (path: string) => orderTrouble({ path: `/vrek/suProblemReport/${path}`, calls: 1, lost: true })

/**
 * Expects a report waiting for audit to be open. The answer to the audit is lost, yet the page has
 * to get back to the list without a second try.
 */
async function pass(page: Page) {
  loses('problemReportAudit')
  await button(page, '通过').click()
  await field(page, '审批意见').fill('情况属实')
  await button(page, '确认').click()
  await backInList(page)
}

async function fillRecheck(page: Page) {
  await field(page, '复核完成情况').fill('隔油池已安装')
  await addPhoto(page, photosOf(page, '整改后照片'), '拍照')
}

test('a problem is reported once, audited, rectified and rechecked', async ({ page, anotherPhone }) => {
  await openHouseholds(page, 'huxuncha')
  await openHousehold(page, '甲单元1号')
  await button(page, '排水问题上报').click()
  await page.getByRole('checkbox', { name: '未设置预处理设施' }).click()
  // Choosing one kind of problem bars this other one, and the advice below is filled in from the
  // choice.
  await expect(page.getByRole('checkbox', { name: '路面污水横流' })).toBeDisabled()
  await expect(field(page, '整改建议')).toHaveValue(/^督促责任排水户安装/)
  await field(page, '问题详情').fill('油污直排')
  await addPhoto(page, photosOf(page, '问题照片'), '拍照')
  loses('save')
  orderTrouble({ path: '/vrek/sewageUser/saveOrUpdateSewageUser', calls: 1, msg: '排水户正被他人修改' })
  await button(page, '提交').click()
  await told(page, '排水户正被他人修改')
  // The first try stored the report, lost its answer and was then refused at the household. This
  // one must finish the household without reporting again, so the array below holds one element.
  await button(page, '提交').click()
  await backInList(page)
  expect(reportsOf('PSH1')).toMatchObject([{ auditStatus: '3', description: '油污直排' }])

  const auditor = await anotherPhone()
  await openHouseholds(auditor, 'hushenhe')
  await openReport(auditor, '甲单元1号', '待审核')
  await pass(auditor)
  // Nobody rectifies on these screens, so the record is moved on directly. The report then shows
  // as 待复核.
  rectify(reportsOf('PSH1')[0]!)

  await openReport(page, '甲单元1号', '待复核')
  await fillRecheck(page)
  loses('recheckSave')
  await button(page, '提交').click()
  await backInList(page)

  await openReport(auditor, '甲单元1号', '复核待审核')
  await pass(auditor)
  await expect(entry(auditor, '甲单元1号')).toContainText('正常')
})

test("a zone leader's recheck carries its audit, which is repeated alone when it fails", async ({ page }) => {
  await openHouseholds(page, 'hupianzhang')
  await openReport(page, '甲单元5号', '待复核')
  await fillRecheck(page)
  orderTrouble({ path: '/vrek/suProblemReport/problemReportAudit', calls: 1, msg: '审核服务繁忙' })
  await button(page, '提交').click()
  await told(page, '审核服务繁忙')
  loses('problemReportAudit')
  // The recheck was stored the first time and its audit was refused. Only the audit is left to do,
  // and this time its answer is lost.
  await button(page, '提交').click()
  await backInList(page)
  expect(reportsOf('PSH5')).toMatchObject([{ auditStatus: '9', reCheckDetail: '隔油池已安装' }])
})
