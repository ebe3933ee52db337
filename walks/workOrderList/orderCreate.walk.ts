/*
 * Reports work orders the way a user on site does, with a chosen phone position, and compares the
 * form's behaviour with what the sandbox stores. A test first fixes where the phone is, then
 * reaches the form directly or through the device list, fills it, and submits against planted
 * failures. How the form was reached matters, because leaving it leads back to that place. New
 * orders are expected at the front of workOrders, and photos are matched to them by orderSeq.
 */
import type { Page } from '@playwright/test'
import { stations } from '../../sandbox/city/stations'
import { gzToWgs84 } from '../../sandbox/services/common/coordinates'
import { storedFiles } from '../../sandbox/services/common/files'
import { trailOf } from '../../sandbox/services/workOrderList/orderTrail'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import { wgs84togcj02 } from '../../src/plugins/coordinates'
import type { FacilityInfo } from '../../src/areas/workOrderList/facilityInfo'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { lookAtMessage } from '../support/lookAtMessage'
import { openScreen } from '../support/openScreen'
import { takePhotos } from './orderForms'
import { signIn } from '../support/signIn'

/**
 * The device is a seeded station, so its coordinates fit the phone positions worked out from the
 * same x and y below.
 */
const { name, imei, x, y } = stations.find((station) => station.name === '滨江1号井')!
const device: FacilityInfo = { name, imei, x, y, facilityTypeName: 'WD', devOps: '自运维', waterLine: { dValue: 1.8 } }

/** Where a phone is that is so many metres north of the device. */
function standing(metres: number) {
  // The station's x and y are plane coordinates in metres, so metres can be added to y before
  // converting. Two conversions follow, to WGS-84 and then to GCJ-02, the system in which the
  // phone reports its place.
  const place = gzToWgs84({ x, y: y + metres })
  const [longitude, latitude] = wgs84togcj02(place.x, place.y)
  return { position: { answer: 'found', longitude, latitude, address: '滨江东路12号' } } as const
}

/**
 * Opens the form without passing the list, so leaving it ends at appHome. After raise it ends in
 * the list instead.
 */
const open = (page: Page, type: number) => openScreen(page, '/order/orderCreate', { type, facilityInfo: device })

/** The way there that users take. */
async function raise(page: Page, type: string) {
  await page.getByRole('button', { name: '监测设备工单', exact: true }).click()
  await page.getByRole('button', { name: '上报工单' }).click()
  await page.getByRole('list', { name: '设备' }).getByRole('button', { name }).click()
  await page.getByRole('button', { name: type, exact: true }).click()
}

const submit = (page: Page) => page.getByRole('button', { name: '提交' })

test('a fault is reported once, and each of its photos stored once, however often they were refused', async ({
  page,
  phone,
}) => {
  await phone.answers(standing(20))
  await signIn(page, 'fengongsi')
  await open(page, 5)
  await choose(page, '故障类型', '电池故障')
  await submit(page).click()
  await expect(page.getByText('请输入备注信息')).toBeVisible()
  // & and # have a meaning of their own in URLs, so the remark arrives whole only if it is
  // encoded.
  await page.getByLabel('备注').fill('电压 A&B 偏低 #3')
  await takePhotos(page, '周边环境', '实测图片', '井内图片')

  const before = workOrders.value.length
  // The first save is refused outright and leaves no order behind. That is why the count below is
  // before + 1 after two submits.
  orderTrouble({ path: '/iot/workOrder/v2/save', calls: 1, msg: '服务维护中' })
  await submit(page).click()
  await expect(page.getByText('服务维护中')).toBeVisible()

  // Four refusals for three photos: even one for each photo leaves one over, so the upload has to
  // be repeated and the user is asked to retry.
  orderTrouble({ path: '/iot/sysUploadFile/uploadFile', calls: 4, msg: '磁盘已满' })
  // Both clicks happen in one go inside the page, with no time for a rendering between them. A
  // button that is merely drawn as disabled afterwards would let the second one through.
  await submit(page).evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await page.getByRole('alertdialog', { name: '提示' }).getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('上报成功')).toBeVisible()
  await expect(page).toHaveURL(/appHome/)

  expect(workOrders.value).toHaveLength(before + 1)
  const [{ orderSeq, workNo, ...order }] = workOrders.value as [(typeof workOrders.value)[number]]
  expect(order).toMatchObject({ imei, reportType: 5, reportTag: '', state: 0 })
  expect(order.content).toMatchObject({
    type: '电池故障',
    reportDescription: '电压 A&B 偏低 #3',
    _subState: '待运维单位处理',
  })
  expect(trailOf(workNo)).toMatchObject([{ description: '工单上报' }])
  // Sorted, because the photos may be stored in any order. A photo stored twice would make the
  // list longer than three.
  const photos = storedFiles.value.filter(({ bizId }) => bizId === orderSeq).map(({ bizType }) => bizType)
  expect(photos.sort()).toEqual(['deviceError_report_jn', 'deviceError_report_sc', 'deviceError_report_zb'])
})

test('who is far from the device is asked before anything else, and may leave or go on', async ({ page, phone }) => {
  // 600 m lies outside the 500 m that the question names, whereas the 20 m of the other tests
  // raise no question.
  await phone.answers(standing(600))
  await signIn(page, 'yunwei')
  const question = page.getByRole('alertdialog').filter({ hasText: '不在监测点500m范围以内，是否确认上报工单？' })

  await open(page, 0)
  // The address shows that the position has arrived, and the distance can be judged only from then
  // on.
  await expect(page.getByText('滨江东路12号')).toBeVisible()
  await page.getByLabel('实测水深').fill('1.5')
  // The device's dValue of 1.8 less the measured 1.5 gives 0.3, shown and stored with two
  // decimals.
  await expect(page.getByText('0.30')).toBeVisible()
  // Photos are still missing here, yet the question about the distance comes first.
  await submit(page).click()
  await question.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/appHome/)

  // The back key says no as well, and leads as far.
  await raise(page, '日常巡检')
  await expect(page.getByText('滨江东路12号')).toBeVisible()
  await submit(page).click()
  await expect(question).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: '监测设备工单' })).toBeVisible()
  await expect(page).toHaveURL(/workOrderList/)

  await open(page, 0)
  await expect(page.getByText('滨江东路12号')).toBeVisible()
  // The 1.5 entered before the form was left is gone: a cancelled report leaves no draft for the
  // next one.
  await expect(page.getByLabel('实测水深')).toHaveValue('')
  await page.getByLabel('实测水深').fill('1.5')
  await page.getByRole('switch', { name: '信号正常' }).check()
  await takePhotos(page, '周边环境', '实测图片', '井内图片')
  await submit(page).click()
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('上报成功')).toBeVisible()
  const [{ content, ...order }] = workOrders.value as [(typeof workOrders.value)[number]]
  expect(order).toMatchObject({ reportType: 0, state: 4 })
  // content.json is a string, so the switch is looked for as a piece of its text, where on is
  // written as 1.
  expect(content).toMatchObject({ depthDifferencer: '0.30', json: expect.stringContaining('"bNormalSignal":1') })
})

test('an anomaly asks for what its kind needs, and is a form of its own beside that of a fault', async ({
  page,
  phone,
}) => {
  // The phone gives no position at all. The report still goes through, with an empty
  // correctAddress and no question about the distance.
  await phone.answers({ position: { answer: 'silent' } })
  await signIn(page, 'fengongsi')
  await open(page, 5)
  await page.getByLabel('备注').fill('读数不变')
  await takePhotos(page, '周边环境')
  // The kind is chosen in the fault form but leads to a separate one: the remark and photo entered
  // so far do not come along.
  await choose(page, '故障类型', '监测异常')
  await expect(page.getByRole('heading', { name: '监测异常' })).toBeVisible()
  await expect(page.getByRole('combobox', { name: '故障类型' })).toContainText('监测异常')
  await expect(page.getByLabel('备注')).toHaveValue('')
  await expect(page.getByRole('button', { name: '查看照片1' })).toHaveCount(0)

  await choose(page, '异常类型', '基础数据错误')
  await expect(page.getByLabel('实测水深')).toHaveCount(0)
  await page.getByLabel('实测井深').fill('3.2')
  // Another kind of anomaly empties the fields, so the 3.2 has to be entered again further down.
  await choose(page, '异常类型', '数据与实测不符')
  await expect(page.getByLabel('实测井深')).toHaveValue('')
  await page.getByLabel('备注').fill('比实测低')
  await submit(page).click()
  await expect(page.getByText('请填写实测水深')).toBeVisible()
  await page.getByLabel('实测水深').fill('2.1')
  await page.getByLabel('系统水深').fill('1.8')
  await page.getByLabel('实测井深').fill('3.2')
  await page.getByRole('radio', { name: 'GIS' }).check()
  await takePhotos(page, '周边环境', '实测图片', '井内图片')
  await submit(page).click()
  await expect(page.getByText('上报成功')).toBeVisible()
  expect(workOrders.value[0]).toMatchObject({
    reportType: 5,
    reportTag: '监测异常',
    content: {
      errorType: '数据与实测不符',
      rightValue: '2.1',
      wellDepth: '3.2',
      heightSource: 'GIS',
      correctAddress: '',
    },
  })
})

test('who steps back while the device is still looked up is not led into a form', async ({ page }) => {
  await signIn(page, 'fengongsi')
  const answer = '**/getFacilityRealTimeDataByImei*'
  const release = await holdRequest(page, answer)
  // Listening starts before the request is made. It is awaited only after release, since the held
  // request gets no answer until then.
  const lookedUp = page.waitForResponse(answer)
  await raise(page, '设备故障')
  await page.goBack()
  await expect(page).toHaveURL(/appHome/)
  release()
  await lookedUp
  // The address is right already, so checking at once would prove nothing. The pause gives a
  // belated step into the form time to happen.
  await page.waitForTimeout(500)
  await expect(page).toHaveURL(/appHome/)
})

test('lost answers and the back key neither lose nor double anything of a report', async ({ page, phone }) => {
  await phone.answers(standing(20))
  await signIn(page, 'fengongsi')
  await raise(page, '设备故障')
  await choose(page, '故障类型', '电池故障')
  await page.getByLabel('备注').fill('电压偏低')
  await takePhotos(page, '周边环境', '实测图片', '井内图片')
  // The form is left and come back to with everything filled in, and the submit below relies on
  // the entries having survived.
  await lookAtMessage(page, 'fengongsi')
  const before = workOrders.value.length

  // Holding the save keeps the report under way while the back key and Enter are tried. Once let
  // through, it is stored and its answer is lost.
  const letThrough = await holdRequest(page, /workOrder\/v2\/save/)
  orderTrouble({ path: '/iot/workOrder/v2/save', calls: 1, lost: true })
  // Before that the app only reads, and the back key works.
  await Promise.all([page.waitForRequest(/workOrder\/v2\/save/), submit(page).click()])
  // The step back, and the one with which the app takes it back.
  await page.evaluate(
    () =>
      new Promise<void>((done) => {
        // Two hash changes are awaited: the step back and the app's return to the form. The
        // listener is added before history.back() so that neither is missed.
        let steps = 0
        addEventListener('hashchange', () => ++steps === 2 && done())
        history.back()
      }),
  )
  // Enter reaches whatever has the focus, and must not start a second report while the first is
  // held.
  await page.keyboard.press('Enter')
  // The order is found, and its photos follow. Their answers are lost too.
  orderTrouble({ path: '/iot/sysUploadFile/uploadFile', calls: 3, lost: true })
  letThrough()
  await expect(page).toHaveURL(/workOrderList/)
  expect(workOrders.value).toHaveLength(before + 1)
  // Each of the three uploads loses its answer. Exactly three files that were not seeded means
  // that none is missing and none was sent again as a new one.
  expect(storedFiles.value.filter(({ seeded }) => !seeded)).toHaveLength(3)
})
