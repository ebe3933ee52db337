/*
 * Walks the daily duties on the phone, from check-ins and their photos to next-day plans and
 * reports, and compares the pages with the sandbox stores. Check-ins are read through newest() and
 * photosOf(), plans through plans. The office's part is played by calling deskActions directly, so
 * an open page learns of it by reading again. Failures are ordered before the press that meets
 * them, and counts taken from the stores tell a repeated request from a repeated record.
 */
import type { Page } from '@playwright/test'
import { photosOf } from '../../sandbox/services/dailyDuty/checkIns'
import { dailyDuty } from '../../sandbox/services/dailyDuty'
import { plans } from '../../sandbox/services/dailyDuty/plans'
import { checks } from '../../sandbox/services/dailyDuty/record'
import { orderTrouble } from '../../sandbox/trouble'
import {
  back,
  backHome,
  button,
  card,
  cards,
  enterSafeProduction,
  fill,
  openTile,
} from '../safeProduction/safeProduction'
import { addPhoto } from '../support/addPhoto'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { radio, title } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'

const uploadPath = '/safeProduction/safeProdUploadFile/batchUploadFile'
const historyPath = '/safeProduction/dailyPerformCheck/getCheckHistory'
const gate = '沙基涌水闸'

/**
 * Looks up the last record at each call, so the same expression means another check-in as soon as
 * one is added. It needs at least one record.
 */
const newest = () => checks.value.at(-1)!
const takePhoto = (page: Page) => addPhoto(page, page.getByRole('group', { name: '打卡图片' }), '拍照')
/**
 * Without exact, a name would also match boxes that merely contain it.
 */
const box = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true })
/**
 * The anchors keep a count from matching the end of a longer one: for 4, "4 待履职事项" fits and "14
 * 待履职事项" does not. The space is optional.
 */
const due = (page: Page, count: number) => page.getByRole('button', { name: new RegExp(`^${count} ?待履职事项$`) })

test('a check-in is withdrawn when its photos fail, then arrives whole, and has them replaced', async ({ page }) => {
  await enterSafeProduction(page, 'sbshenbao')
  const before = checks.value.length
  await due(page, 4).click()
  await card(page, gate).click()
  await expect(page.getByText('泰城路160号')).toBeVisible()
  await button(page, '打卡').click()
  await expect(page.getByText('请选择打卡图片')).toBeVisible()
  await takePhoto(page)
  await takePhoto(page)
  // The two photos must outlast a look at a message, for both are expected in the record later.
  await lookAtMessage(page, 'sbshenbao')

  // Both photos fail four times, and one of them once more for the second record.
  orderTrouble({ path: uploadPath, calls: 9, status: 502 })
  await button(page, '打卡').click()
  await expect(page.getByText('网络异常，打卡失败')).toBeVisible()
  // The record was created before its photos were sent; the same count as before means that it was
  // taken back and not left without photos.
  expect(checks.value).toHaveLength(before)
  // Two photos at four tries each use up eight of the nine failures. The ninth hits the second
  // record, where a further try of that photo gets it through.
  await button(page, '重试').click()
  await expect(card(page, gate)).toContainText('已打卡')
  expect(photosOf(newest())).toHaveLength(2)
  await card(page, gate).click()
  await expect(page.getByText('您已打卡，请勿重复操作')).toBeVisible()

  await button(page, '打卡记录').click()
  const listed = card(page, '打卡地点').first()
  await expect(listed).toContainText(gate)
  dailyDuty.deskActions.rejectCheckPhotos({ id: newest().id })
  // Taken before the replacement, so that the old photo can be looked for afterwards.
  const [rejected] = photosOf(newest())
  // Nobody waits to look at it, and what the office has found since shows by itself.
  orderTrouble({ path: historyPath, calls: 1, status: 502 })
  await listed.click()
  await expect(title(page, '打卡详情')).toBeVisible()
  await back(page)
  await listed.click()
  await button(page, '删除照片1').click()
  await button(page, '删除').click()
  // The buttons number the photos that are left, so after one of two is deleted there is no 删除照片2,
  // whichever of them went.
  await expect(button(page, '删除照片2')).toBeHidden()
  await takePhoto(page)
  await button(page, '更新打卡图片').click()
  await expect(title(page, '打卡记录')).toBeVisible()
  await expect(cards(page).first()).toContainText(gate)
  await expect(card(page, '图片不合规')).toBeHidden()
  // Two less the deleted one plus the new one makes two again. The count alone would not show
  // which photo went, hence the check for the rejected one.
  expect(photosOf(newest())).toHaveLength(2)
  expect(photosOf(newest())).not.toContain(rejected)
  await backHome(page, '日常履职')
  // Four duties were due at the start; the withdrawn record and its repeat count as one check-in.
  await expect(due(page, 3)).toBeVisible()
})

test('a check-in that the line cut off gets its photos later, and none twice', async ({ page }) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '日常履职')
  const pump = '东濠涌泵站'
  const checkInAt = async (photos: number) => {
    await card(page, pump).click()
    // The address shows that the position is known; the steps after it belong to a located
    // check-in.
    await expect(page.getByText('泰城路160号')).toBeVisible()
    for (let photo = 0; photo < photos; photo++) await takePhoto(page)
    await button(page, '打卡').click()
  }
  const dead = /batchUploadFile|dailyPerformCheck\/(delete|getCheckHistory)/
  let arrived = 0
  // arrived++ gives the value before counting: 0 lets the first request through, and 1, 2 and so
  // on are aborted. So one photo of three arrives, and the withdrawal fails along with the others.
  await page.route(dead, (route) => (arrived++ ? route.abort() : route.continue()))
  await checkInAt(3)
  const offer = page.getByRole('alertdialog').filter({ hasText: '打卡图片未上传成功' })
  // Declining the offer keeps the check-in as it is, with the one photo that arrived.
  await offer.getByRole('button', { name: '取消' }).click()
  await expect(card(page, pump)).toContainText('已打卡')
  expect(photosOf(newest())).toHaveLength(1)

  await page.unroute(dead)
  orderTrouble({ path: uploadPath, calls: 1, lost: true })
  // The same place is checked in again with two more photos. One was there already, so three are
  // expected; sending the photo with the lost answer twice would make four.
  await checkInAt(2)
  await expect(title(page, '日常履职')).toBeVisible()
  await expect(button(page, '打卡记录')).toBeVisible()
  expect(photosOf(newest())).toHaveLength(3)

  dailyDuty.deskActions.rejectCheckPhotos({ id: newest().id })
  await button(page, '打卡记录').click()
  await card(page, '图片不合规').click()
  await button(page, '更新打卡图片').click()
  await expect(page.getByText('请先添加新图片')).toBeVisible()
  await takePhoto(page)
  orderTrouble({ path: uploadPath, calls: 1, lost: true })
  // The photo is stored although its answer is lost, and then the change of status fails. The
  // update is thus half done when the page reports the failure.
  orderTrouble({ path: '/safeProduction/dailyPerformCheck/modifyUpdateStatus', calls: 1, status: 500 })
  await button(page, '更新打卡图片').click()
  await expect(page.getByText(/服务暂时不可用|更新失败/)).toBeVisible()
  // The new photo is there, and no further one is asked for.
  await back(page)
  await card(page, '图片不合规').click()
  await button(page, '更新打卡图片').click()
  await expect(title(page, '打卡记录')).toBeVisible()
  // Three photos and the new one make four: the second press on 更新打卡图片 finished the status without
  // sending the photo again.
  expect(photosOf(newest())).toHaveLength(4)
  expect(newest().needUpdate).toBe(0)
})

test('who does not let the app locate is told what to do', async ({ page, phone }) => {
  // What the positioning plug-in says without the permission.
  await phone.answers({ position: { longitude: 0, latitude: 0, address: '错误12：缺少定位权限' } })
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '日常履职')
  await card(page, gate).click()
  const notice = page.getByRole('alertdialog')
  // The plug-in's answer has the shape of a position, with zero coordinates and the error in the
  // address. The page has to tell it from a real place and put its own words in front of the user.
  await expect(notice).toContainText('无法获取定位，请开启手机位置权限后重试')
  await expect(notice).not.toContainText('错误')
})

test('a position that cannot be had is no news to somebody who has left', async ({ page, phone }) => {
  await phone.answers({ position: { answer: 'silent' } })
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '日常履职')
  await card(page, gate).click()
  await expect(page.getByText('正在定位…')).toBeVisible()
  await back(page)
  // The list must be back before the clock is moved, or the time would run out while the check-in
  // is still open.
  await expect(button(page, '打卡记录')).toBeVisible()
  // Runs the page's timers for twenty seconds without waiting for them. The same span brings up
  // the failure message further down, where the user stays, so silence here means that leaving
  // ended the wait.
  await page.clock.runFor(20_000)
  await expect(page.getByRole('alertdialog')).toBeHidden()
  // Back at the same check-in, the phone is asked again.
  await page.goForward()
  await expect(page.getByText('正在定位…')).toBeVisible()
  await page.clock.runFor(20_000)
  await expect(page.getByRole('alertdialog')).toContainText('获取定位失败，请重试')
})

test('a check-in is handed to a colleague, who is on leave', async ({ page, anotherPhone }) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '日常履职')
  await card(page, gate).click()
  await page.getByRole('switch', { name: '是否休假' }).click()
  await button(page, '指派打卡人').click()
  await button(page, '确认').click()
  await expect(page.getByText('您还未选择打卡人')).toBeVisible()
  await page.getByRole('searchbox').fill('石')
  await radio(page, '石一鸣').click()
  await button(page, '确认').click()
  // The sheet behind has a 确认 of its own, so the button is looked for inside the dialog that names
  // the colleague.
  await page
    .getByRole('alertdialog')
    .filter({ hasText: '确认指派 石一鸣' })
    .getByRole('button', { name: '确认' })
    .click()
  await card(page, '东濠涌泵站').click()
  // The leave was switched on for the check-in that was handed over and must not carry over to the
  // next one.
  await expect(page.getByRole('switch', { name: '是否休假' })).not.toBeChecked()

  const colleague = await anotherPhone()
  await enterSafeProduction(colleague, 'sbtongshi')
  await due(colleague, 1).click()
  await card(colleague, gate).click()
  // A check-in that was handed over cannot be handed on.
  await expect(button(colleague, '指派打卡人')).toBeDisabled()
  // The note is written before the switch is turned, yet the stored remark puts the leave first:
  // 休假，探亲. The address stays empty for somebody on leave.
  await fill(colleague, { 备注说明: '探亲' })
  await colleague.getByRole('switch', { name: '是否休假' }).click()
  await takePhoto(colleague)
  // The server takes the check-in but its answer is lost: the photo follows all the same.
  orderTrouble({ path: '/safeProduction/dailyPerformCheck/saveCheck', calls: 1, lost: true })
  await button(colleague, '打卡').click()
  await expect(card(colleague, gate)).toContainText('已打卡')
  expect(newest()).toMatchObject({ address: '', remark: '休假，探亲' })
  expect(photosOf(newest())).toHaveLength(1)

  await back(page)
  await expect(card(page, gate)).toContainText('已打卡')
  await backHome(page)
  await openTile(page, '每日小结', '日常信息汇总')
  await button(page, '筛选').click()
  await page.getByRole('searchbox', { name: '搜索打卡人' }).fill('石')
  await radio(page, '石一鸣').click()
  await button(page, '确认').click()
  // An array of one pattern demands exactly one card, so this also proves that the filter left out
  // the rest.
  await expect(cards(page)).toHaveText([new RegExp(gate)])
  dailyDuty.deskActions.rejectCheckPhotos({ id: newest().id })
  await cards(page).click()
  await expect(page.getByText('休假，探亲')).toBeVisible()
  await expect(page.getByText('图片不合规')).toBeVisible()
})

test('plans are filed, and found by their filters', async ({ page }) => {
  await enterSafeProduction(page, 'sbshenbao')
  await openTile(page, '次日计划')
  await card(page, gate).click()
  await expect(page.getByText('闸站运营')).toBeVisible()
  await box(page, '有限空间作业').click()
  // Looked for within its group, because 其他 is too common a name for the whole page.
  await page.getByRole('group', { name: '作业内容' }).getByRole('checkbox', { name: '其他' }).click()
  await fill(page, { 其他作业内容: '更换止水带', 本单位: '4', 外委单位: '0' })
  await button(page, '提交').click()
  await expect(page.getByText('请选择风险点')).toBeVisible()
  await box(page, '井下作业').click()
  // Choosing the risk point ticks its dangers by itself; the test never clicks this box.
  await expect(box(page, '中毒窒息')).toBeChecked()
  await button(page, '提交').click()
  await card(page, gate).click()
  await expect(page.getByText('您已上报次日计划，请勿重复操作')).toBeVisible()

  await button(page, '新增').click()
  await choose(page, '项目类型', '其它')
  // The custom plan starts clean and takes over nothing from the plan filed for the gate.
  await expect(box(page, '有限空间作业')).not.toBeChecked()
  await fill(page, {
    '项目(工作)名称': '仓库盘点',
    '项目地址(施工点)': '康王路',
    联系人: '韩梅',
    联系电话: '13800002001',
  })
  await box(page, '停工').click()
  // Work that is stopped has no risks to choose, which is why the stored plan ends up with an
  // empty riskPoint.
  await expect(box(page, '井下作业')).toBeHidden()
  // Filed again, it would be there twice.
  const count = plans.value.length
  orderTrouble({ path: '/safeProduction/nextDayPlan/saveNextDayPlanCustomProject', calls: 1, lost: true })
  await button(page, '提交').click()

  await button(page, '历史记录').click()
  await expect(cards(page).first()).toContainText('仓库盘点')
  expect(plans.value).toHaveLength(count + 1)
  expect(plans.value.at(-1)).toMatchObject({ project: { planType: 0 }, work: { riskPoint: [] } })
  await button(page, '筛选').click()
  await box(page, '闸站运营').click()
  // The long list shows this risk point only once it is searched for.
  await expect(radio(page, '井下作业')).toBeHidden()
  await page.getByRole('searchbox', { name: '搜索风险点' }).fill('井')
  await radio(page, '井下作业').click()
  await button(page, '确认').click()
  // The text entered under 其他 stands in its place. The parts are joined by a semicolon here and by
  // a comma in the daily summary.
  await expect(cards(page)).toHaveText([/重点作业.*有限空间作业;更换止水带/])
  await cards(page).click()
  await expect(page.getByText('2.佩戴安全带')).toBeVisible()
  await expect(box(page, '高处坠落')).toBeChecked()
  await backHome(page, '计划记录', '次日计划')

  await openTile(page, '每日小结', '日常信息汇总')
  await page.getByRole('tab', { name: '次日计划' }).click()
  await expect(card(page, '有限空间作业,更换止水带')).toBeVisible()
  await button(page, '筛选').click()
  await page.getByRole('searchbox', { name: '搜索项目' }).fill('盘点')
  await radio(page, '仓库盘点').click()
  await button(page, '确认').click()
  await expect(cards(page)).toHaveText([/仓库盘点.*停工/])
})

test('daily reports are filtered by company and department, and read', async ({ page }) => {
  await enterSafeProduction(page, 'aqzongbu')
  await openTile(page, '日报台账', '每日报告台账')
  await button(page, '筛选').click()
  await radio(page, '中区分公司').click()
  await radio(page, '综合部').click()
  // The department belongs to the company it was chosen under: it is not ticked for 东区分公司 and is
  // ticked again on the return to 中区分公司.
  await radio(page, '东区分公司').click()
  await expect(radio(page, '综合部')).not.toBeChecked()
  await radio(page, '中区分公司').click()
  await expect(radio(page, '综合部')).toBeChecked()
  await button(page, '确认').click()
  await expect(page.getByText('已筛选，共12条')).toBeVisible()
  await card(page, '检查演练其它').first().click()
  await expect(page.getByRole('region', { name: '检查整改' })).toContainText(/查检目标场所.*工程/)
  await expect(page.getByText('井下中毒救援演练（15人）')).toBeVisible()
})
