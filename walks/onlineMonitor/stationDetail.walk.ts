/*
 * Checks a station's page on two points: late answers must not replace what was asked for last,
 * and what is sent must be stored once even if the first try fails. Stations are taken from the
 * sandbox's own list, and failures or delays are ordered for a path just before the step that
 * should meet them. The second walk compares the screen with the uploads the sandbox really holds.
 * Its steps share one page and one station, so each relies on what the one before has left.
 */
import type { Page } from '@playwright/test'
import { devices } from '../../sandbox/city/stations'
import { uploads } from '../../sandbox/services/common/files'
import { orderTrouble } from '../../sandbox/trouble'
import { choose, picker, setDate } from '../support/controls'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'

const title = (page: Page, name: string) => page.getByRole('heading', { level: 1, name })
const uploadPath = '/iot/sysUploadFile/uploadFile'

/** Opens a station's page with what lists hand over. */
async function openStation(page: Page, name: string) {
  // The name must be one of the sandbox's devices, otherwise there is nothing to destructure and
  // the walk stops here. The page gets the device under two keys, with its facility id passed on
  // as the plain id.
  const { imei, facilityId: id, type: facilityTypeName } = devices.find((device) => device.name === name)!
  const query = { facility: { imei, name, facilityTypeName }, facilityInfo: { id, imei, facilityTypeName } }
  await openScreen(page, '/facilityDetail', query)
}

const addPhotoTo = (page: Page, group: string) =>
  addPhoto(page, page.getByRole('region', { name: group }), '从相册里选取')

test('of two stations, days and levels only what was asked for last is shown', async ({ page }) => {
  // How they were installed has never been entered.
  await page.route('**/facilityApp/getInstallInfo*', (route) =>
    route.fulfill({ json: { success: true, data: { info: null, param: null } } }),
  )
  await signIn(page, 'yunwei')
  // The delay of 1.5 seconds is spent on one request. A later one to the same path is answered at
  // normal speed and can overtake it, which is the situation both halves of this walk need.
  const slowly = { calls: 1, delay: 1500 }
  orderTrouble({ path: '/iot/facility/getFacilityRealTimeDataByImei', ...slowly })
  await openStation(page, '滨江1号井')
  await expect(title(page, '窨井水位仪')).toBeVisible()
  const late = page.waitForResponse(/getFacilityRealTimeDataByImei/)
  await openStation(page, '东涌雨量站')
  await expect(page.getByText('12小时累计')).toBeVisible()
  await late
  await expect(title(page, '东涌雨量站')).toBeVisible()
  // Water depth belongs to the first station. If it turned up here, values of one station would
  // stand under the title of another.
  await expect(page.getByText('测量水深')).toHaveCount(0)

  await openStation(page, '滨江1号井')
  const history = page.getByRole('region', { name: '历史数据' })
  const readings = history.getByRole('table', { name: '历史读数' })
  const today = await picker(history, '日期').innerText()
  // The date reads like 2026-05-20, and dropping its first five characters leaves 05-20, the form
  // used in the column headers. The last column must be today.
  await expect(readings.getByRole('columnheader').last()).toHaveText(today.slice(5))
  // The table already ends with today, so there is no later day to step to.
  await expect(history.getByRole('button', { name: '后一天' })).toBeHidden()

  orderTrouble({ path: '/iot/dataHistory/getDataByEvenTime', ...slowly })
  const lateDay = page.waitForResponse(/getDataByEvenTime/)
  await history.getByRole('button', { name: '前一天' }).click()
  await setDate(history, '日期', '2026-05-20')
  // The chosen day closes a span of three, so 2026-05-20 gives 05-18 to 05-20. Given a list, the
  // check also demands this order and no further columns.
  await expect(readings.getByRole('columnheader')).toHaveText(['时间', '05-18', '05-19', '05-20'])
  await lateDay
  // Switching to another quantity must keep the chosen day; falling back to today or to the day
  // before it would show in the headers.
  await history.getByRole('radio', { name: '测量水深' }).click()
  await expect(readings.getByRole('columnheader')).toHaveText(['时间', '05-18', '05-19', '05-20'])
  await expect(history.getByRole('img', { name: '2026-05-20历史曲线' })).toBeVisible()
})

test('photos and a log entry are stored once, whatever fails at first', async ({ page }) => {
  test.slow()
  await signIn(page, 'yunwei')
  await openStation(page, '滨江2号井')
  const { facilityId } = devices.find(({ name }) => name === '滨江2号井')!
  // Reads the sandbox's uploads afresh at each call, as kind and owner in one string. Sorting
  // makes the comparison independent of which photo arrived first.
  const filed = () =>
    uploads()
      .map(({ bizId, bizType }) => `${bizType} ${bizId}`)
      .sort()

  await test.step('a photo that fails stays and is sent again', async () => {
    await page.getByRole('tab', { name: '安装信息' }).click()
    await addPhotoTo(page, '新增远景图片')
    await addPhotoTo(page, '新增安装图片')
    // Two photos are waiting and one upload is refused, so one is filed and one stays on the page.
    // The second press may send just the one that is left: a repeat of the other would make three
    // entries instead of two.
    orderTrouble({ path: uploadPath, calls: 1, msg: '磁盘已满' })
    const submit = page.getByRole('button', { name: '提交', exact: true })
    await submit.click()
    await expect(page.getByText('1张照片上传失败，请重新提交')).toBeVisible()
    // This check does not wait or retry. It has to come after the message, which shows that both
    // uploads have been settled.
    expect(filed()).toHaveLength(1)
    await submit.click()
    await expect(page.getByText('您的操作成功')).toBeVisible()
    expect(filed()).toEqual([`facility_long ${facilityId}`, `facility_setup ${facilityId}`])
    // Nothing is left to send, so a further press cannot store the photos again.
    await expect(submit).toBeDisabled()
  })

  await test.step('who keeps the finger on a photo of the surroundings deletes it', async () => {
    const photo = page.getByRole('region', { name: '远景图片', exact: true }).getByRole('button', { name: '查看照片1' })
    await photo.hover()
    // The button stays down until the question appears, since a short click would not be a long
    // press. It is released before the answer, because the confirming click needs the mouse free.
    await page.mouse.down()
    await page.getByRole('alertdialog', { name: '删除提示' }).getByRole('button', { name: '确定删除' }).waitFor()
    await page.mouse.up()
    await page.getByRole('button', { name: '确定删除' }).click()
    await expect(photo).toBeHidden()
    expect(filed()).toEqual([`facility_setup ${facilityId}`])
  })

  await test.step('a log entry arrives as it was typed, and its photo after it', async () => {
    await page.getByRole('tab', { name: '运维日志' }).click()
    await page.getByRole('button', { name: '填写日志' }).click()
    await expect(page.getByRole('heading', { name: '滨江2号井' })).toBeVisible()
    await choose(page, '日志类型', '设备运维')
    // The characters &, # and + have meanings of their own in addresses and form data: the first
    // would split the text, the second cut it off, the third become a blank. The entry is later
    // looked up by exactly this text.
    await page.getByLabel('问题描述').fill('清洗A&B探头 #2+')
    // Called away in the middle of it.
    await page.evaluate(() => void (location.hash = '#/onlineMonitor'))
    // Waiting for the list makes sure the form has really been left. Type and text are not entered
    // again after the return, so the form must have kept them.
    await page.getByLabel('搜索测站').waitFor()
    await page.goBack()
    await addPhotoTo(page, '现场照片')
    // Two things go wrong in one submission: the photo is rejected and the answer about the stored
    // log is lost. The page must still find that the log is saved and offer to send the photo
    // alone.
    orderTrouble({ path: uploadPath, calls: 1, status: 502 })
    orderTrouble({ path: '/iot/facilityLog/save', calls: 1, lost: true })
    await page.getByRole('button', { name: '提交日志' }).click()
    await expect(page.getByText('日志已保存，还有1张照片没有上传')).toBeVisible()
    await page.getByRole('button', { name: '重新上传照片' }).click()
    await expect(page.getByText('日志提交成功')).toBeVisible()
    const log = page.getByRole('list', { name: '运维日志' }).getByRole('listitem')
    // One entry, not two: neither the lost answer nor the second upload may store the log again.
    await expect(log.filter({ hasText: '清洗A&B探头 #2+' })).toHaveCount(1)
    expect(filed()).toContainEqual(expect.stringMatching(/^facilityLog /))
  })
})
