/*
 * Checks that a record and its photos both reach the sandbox when the answer to saving the record
 * is lost. A table gives for each form the account, the steps that fill it in, the request that
 * stores it and the one that looks for it, and a loop turns the entries into tests. Each test
 * counts the matching records, disturbs the save and then the first look, and waits for the photos
 * and for exactly one more record. The helpers above the table add photos and open the map.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { stations } from '../../sandbox/city/stations'
import { mapNotes } from '../../sandbox/mapServer/notes'
import { messagesOf } from '../../sandbox/services/appHome/messages'
import { doubts } from '../../sandbox/services/appIndex/dataCheck'
import { uploads } from '../../sandbox/services/common/files'
import { workLogs } from '../../sandbox/services/onlineMonitor/stationDetail'
import { hazards } from '../../sandbox/services/safeProduction/hazards/record'
import { workOrders } from '../../sandbox/services/workOrderList/workOrders'
import { orderTrouble } from '../../sandbox/trouble'
import type { DeviceWorkOrder } from '../../src/net/deviceIotService'
import { writeNote } from '../appIndex/steps'
import { addPhoto } from '../support/addPhoto'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, button, dialog, press, region, said } from '../support/locators'
import { mapPage, openModule, tapMap, tool } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { signIn } from '../support/signIn'

/** Forms whose record is stored first and its photos after it: one must not stay without the other. */

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'failed' } }))

/**
 * One row of the table. What records returns must grow by one when the form is stored, and photos
 * must equal the number of pictures that fill adds, as the loop compares both with what the
 * sandbox holds.
 */
interface Form {
  account: string
  /** What the record is stored by, and what tells whether it is there. */
  save: string
  look: string
  /** Asked before it is sent. */
  question?: string
  fill: (page: Page) => Promise<void>
  submit: string
  /**
   * A function, since it is called before and after the save and has to read the current list each
   * time.
   */
  records: () => object[]
  photos: number
}

const take = (page: Page, group: string) => addPhoto(page, region(page, group), '拍照')
/** Where the camera would ask for a photo in landscape. */
const pick = (page: Page, group: string) => addPhoto(page, region(page, group), '从相册里选取')

/**
 * Waits for the delete button of photo 1 as the sign that the picture has arrived in the form and
 * the next step may run.
 */
async function takeOne(page: Page, name: string) {
  const group = page.getByRole('group', { name })
  await press(group, '添加照片')
  await press(dialog(page, '照片来源'), '拍照')
  await expect(button(group, '删除照片1')).toBeVisible()
}

/**
 * The locate tool being enabled serves as the sign that the map can be used. Up to 20 seconds are
 * allowed for it.
 */
async function openMap(page: Page) {
  await openModule(page, '管网运行图')
  await expect(tool(page, '定位')).toBeEnabled({ timeout: 20_000 })
}

const { name, imei, facilityId } = stations.find((station) => station.name === '滨江2号井')!

const forms: Record<string, Form> = {
  'a hazard': {
    account: 'aqshangbao',
    save: '/safeProduction/riskEliminateReport/commitRiskInfo',
    look: '/safeProduction/riskEliminateReport/getAllMyScreenReportInfo',
    async fill(page) {
      await openScreen(page, '/riskReport')
      await choose(page, '项目名', '中区分公司', '康王路雨污分流工程')
      await said(page, '邓勇')
      await takeOne(page, '隐患图片')
      await choose(page, '隐患描述', '临时用电线路拖地浸水')
      await said(page, '1.电缆应架空')
    },
    submit: '上报',
    records: () => hazards.value,
    photos: 1,
  },
  'a rectification': {
    account: 'aqzhenggai',
    save: '/safeProduction/riskEliminateReport/commitRiskEliminateDispose',
    look: '/safeProduction/riskEliminateReport/getOneById',
    async fill(page) {
      // Needs a message of push type 2 that is still waiting. Its ids are handed to the screen as
      // if it were opened from the message center.
      const news = messagesOf(findAccount('aqzhenggai')!).find(({ pushType, waiting }) => pushType === 2 && waiting)!
      const { id: mesId, reportId, pushType } = news
      await openScreen(page, '/riskDetail', { from: 'messageCenter', data: { mesId, reportId, pushType } })
      await takeOne(page, '整改图片')
    },
    submit: '确定',
    // The hazard exists before it is rectified, so the whole list would not grow. The part of it
    // with rectifiedAt does.
    records: () => hazards.value.filter(({ rectifiedAt }) => rectifiedAt),
    photos: 1,
  },
  'a device order': {
    account: 'fengongsi',
    save: '/iot/workOrder/v2/save',
    look: '/iot/workOrder/list',
    async fill(page) {
      await openScreen(page, '/order/orderCreate', { type: 5, facilityInfo: { name, imei } })
      await choose(page, '故障类型', '电池故障')
      await page.getByLabel('备注').fill('电压偏低')
      // One photo in each of three groups makes the 3 expected below. They are added one after
      // another, as each await ends before the next group starts.
      for (const group of ['周边环境', '实测图片', '井内图片']) await take(page, group)
    },
    submit: '提交',
    records: () => workOrders.value,
    photos: 3,
  },
  'the handling of a fault': {
    account: 'yunwei',
    save: '/iot/workOrder/update',
    look: '/iot/workOrder/list',
    async fill(page) {
      const order = workOrders.value.find(({ state, reportType }) => state === 2 && reportType === 5)!
      await press(page, '监测设备工单')
      await expect(page).toHaveURL(/workOrderList/)
      await openScreen(page, '/order/handleDone', { reportType: 5, workNo: order.workNo, orderData: order })
      await choose(page, '故障原因', '电池没电')
      await choose(page, '处置方式', '清理垃圾')
      await page.getByLabel('处理详情').fill('已清理')
      await take(page, '现场照片')
    },
    submit: '提交',
    // Recognizes the order by the very text typed into 处理详情, so the two have to be changed
    // together.
    records: () => workOrders.value.filter(({ content }) => content.handleDescription === '已清理'),
    photos: 1,
  },
  'the removal of a device': {
    account: 'fengongsi',
    save: '/iot/workOrder/update',
    look: '/iot/workOrder/list',
    async fill(page) {
      // The step needs a removal order in this sub-state. Submitting moves it on to 待信息部确认, which
      // is what records counts.
      const isDue = ({ reportType, content }: DeviceWorkOrder) => reportType === 2 && content._subState === '待用户处理'
      const order = workOrders.value.find(isDue)!
      await openScreen(page, '/order/orderDetail', { orderData: order, facilityInfo: { imei: order.imei } })
      await take(page, '设备存放图片')
    },
    submit: '拆除完成',
    records: () => workOrders.value.filter(({ content }) => content._subState === '待信息部确认'),
    photos: 1,
  },
  'a map note': {
    account: 'chenjing',
    save: '/vrek/pipe2Update/addMarkInChart',
    look: '/vrek/pipe2Update/queryMarkInChart',
    async fill(page) {
      await openMap(page)
      await writeNote(page)
    },
    submit: '提交',
    records: () => mapNotes.value,
    photos: 1,
  },
  'a work log': {
    account: 'yunwei',
    save: '/iot/facilityLog/save',
    look: '/iot/facilityLog/getFacilityLogListByFacilityId',
    async fill(page) {
      const facility = { imei, name, facilityTypeName: 'WD' }
      await openScreen(page, '/facilityDetail', { facility, facilityInfo: { ...facility, id: facilityId } })
      await page.getByRole('tab', { name: '运维日志' }).click()
      await press(page, '填写日志')
      await page.getByLabel('问题描述').fill('清洗探头')
      await pick(page, '现场照片')
    },
    submit: '提交日志',
    records: () => workLogs.value,
    photos: 1,
  },
  'the report of an area': {
    account: 'bianjiyuan',
    save: '/vrek/pipeDataProblemReport/save',
    look: '/vrek/approval/appGetUnhandleCheckList',
    question: '是否上报工单',
    async fill(page) {
      await openMap(page)
      // Starts the drawing through the page's own map object. The taps then set the corners of a
      // right triangle whose short sides are 30 map units long.
      await (await mapPage(page)).evaluate((map) => map.drawReportArea())
      await tapMap(page, { x: 42780, y: 30170 })
      await tapMap(page, { x: 42810, y: 30170 })
      await tapMap(page, { x: 42810, y: 30200 }, 2)
      await page.getByLabel('问题设施').fill('井')
      await pick(page, '周边环境照片')
    },
    submit: '提交',
    records: () => doubts.value,
    photos: 1,
  },
}

for (const [what, { account, save, look, question, fill, submit, records, photos }] of Object.entries(forms)) {
  test(`${what} keeps its photos when its answer is lost`, async ({ page }) => {
    await signIn(page, account)
    await fill(page)
    const before = records().length

    // The answer to the save is lost, with a delay of 500 ms. That pause leaves time to order the
    // second trouble before the form starts to ask for its record.
    orderTrouble({ path: save, calls: 1, lost: true, delay: 500 })
    // Listens before the click, or a quick request could be missed.
    const saving = page.waitForRequest((request) => request.url().includes(save))
    await page.getByRole('button', { name: submit, exact: true }).last().click()
    if (question) await answer(page, question, '确定')
    // The trouble for look is ordered only after the save has left. A form that asks the same path
    // while it opens would otherwise use up its single call.
    await saving
    // The first question after it gets no answer either.
    orderTrouble({ path: look, calls: 1, status: 502 })

    // For a device order this means 3 uploads, one bizId among them, and one order more than
    // before. Two ids would mean photos that belong to different records, and before + 2 a record
    // stored twice.
    await expect.poll(() => uploads().length).toBe(photos)
    expect(new Set(uploads().map(({ bizId }) => bizId)).size).toBe(1)
    await expect.poll(() => records().length).toBe(before + 1)
  })
}
