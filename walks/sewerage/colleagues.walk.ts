/*
 * Lets two people work on the same household, or the same report, and checks that neither undoes
 * what the other has stored. Each has a phone of their own, and the steps are interleaved so that
 * one form always holds older data when it is submitted. Results are read straight from the
 * sandbox's records and files, not only from the screen.
 */
import { households } from '../../sandbox/city/households'
import { filesOf } from '../../sandbox/services/sewerage/files'
import { reportsOf } from '../../sandbox/services/sewerage/reports'
import { orderTrouble } from '../../sandbox/trouble'
import { button, panel } from '../facility/steps'
import { addPhoto, photosIn, replacePhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { entry, told } from '../unitList/steps'
import { field, openHousehold, openHouseholds, photosOf, tick } from './steps'

/**
 * The second entry is the one the screen calls 甲单元2号. Only its cuuid is read from this constant;
 * values that change are looked up afresh in households.value.
 */
const [, household] = households.value

test('two edit one household, and a report takes back nothing of it', async ({ page, anotherPhone }) => {
  const leader = await anotherPhone()
  // The answer that the form begins with may hold no level.
  await page.route(/getBySewageCuuid/, async (route) => {
    const response = await route.fetch()
    // Everything else in the reply is kept. The first phone thus holds a form without a level, and
    // saving it must not wipe the level that the leader sets.
    const { data, ...reply } = await response.json()
    await route.fulfill({ response, json: { ...reply, data: { ...data, SEWAGELEVEL: null } } })
  })
  for (const [phone, account] of [
    [page, 'huxuncha'],
    [leader, 'hupianzhang'],
  ] as const) {
    await openHouseholds(phone, account)
    await openHousehold(phone, '甲单元2号')
    await button(phone, '编辑').click()
    // Both forms must be filled before either is saved, or the second would start from the newer
    // data and no conflict would arise.
    await expect(field(phone, '门牌号')).not.toHaveValue('')
  }
  async function store(phone: typeof page, name: string, text: string) {
    await field(phone, name).fill(text)
    await button(phone, '提交').click()
    await expect(panel(phone, '排水户列表')).toBeVisible()
  }
  /** The household has it as soon as it is picked. */
  async function addDocument(phone: typeof page) {
    await tick(phone, '排水户登记表', '有')
    // The wait must begin before the click, or the event could be missed.
    const chooser = phone.waitForEvent('filechooser')
    await button(phone, '添加附件').click()
    await (await chooser).setFiles({ name: '登记表.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })
    await expect.poll(() => filesOf('PSH2', 'sewageregister')).toHaveLength(1)
  }
  await tick(leader, '排水户级别', '一级排水户')
  await addPhoto(leader, photosOf(leader, '现场照片'), '拍照')
  await store(leader, '门牌号', '2号之一')
  await addDocument(page)
  await tick(page, '排水户登记表', '无')
  // The original photo comes first and the leader's new one second; the order matters for the two
  // checks that follow.
  const [before, added] = filesOf('PSH2')
  await replacePhoto(page, photosOf(page, '现场照片'))
  // Until the household is saved without it, the photo stays.
  expect(filesOf('PSH2')).toContainEqual(before)
  orderTrouble({ path: '/vrek/uploadFile/deleteById', calls: 1, lost: true })
  await store(page, '水表号', 'SB-7')
  expect(households.value[1]).toMatchObject({
    sewageLevel: '一级排水户',
    fields: { housenumber: '2号之一', gscode: 'SB-7' },
  })
  // An array must match in length too: the original photo and the withdrawn document are gone,
  // although the answer to a deletion was lost.
  expect(filesOf('PSH2')).toMatchObject([added, { bizType: 'suScenePicture' }])

  // A document that one is adding stays, though the household of the other has none yet.
  await openHousehold(leader, '甲单元2号')
  await button(leader, '编辑').click()
  await addDocument(leader)
  await openHousehold(page, '甲单元2号')
  await button(page, '编辑').click()
  await store(page, '水表号', 'SB-8')
  await store(leader, '门牌号', '2号之二')
  expect(filesOf('PSH2', 'sewageregister')).toHaveLength(1)

  await openHousehold(page, '甲单元2号')
  await button(page, '排水问题上报').click()
  await page.getByRole('checkbox', { name: '未设置预处理设施' }).click()
  await field(page, '问题详情').fill('油污直排')
  await addPhoto(page, photosOf(page, '问题照片'), '拍照')
  await openHousehold(leader, '甲单元2号')
  await button(leader, '编辑').click()
  await expect(photosIn(photosOf(leader, '现场照片'))).toHaveCount(2)
  await store(leader, '排水户名称', '新住宅楼')
  // This report form was opened before the leader changed the name, so the submission must not
  // carry the old name back.
  await button(page, '提交').click()
  await expect(panel(page, '排水户列表')).toBeVisible()
  expect(households.value[1]!.name).toBe('新住宅楼')
})

test('an audit is about the report on the screen', async ({ page }) => {
  await openHouseholds(page, 'hushenhe')
  await openHousehold(page, '甲单元2号')
  await entry(page, '待审核').click()
  await button(page, '不通过').click()
  await field(page, '审批意见').fill('照片不清')
  // Another auditor is quicker.
  const [report] = reportsOf(household!.cuuid)
  // Written straight into the sandbox, so the open page still shows the report as waiting.
  Object.assign(report!, { auditStatus: '0', auditResult: '1' })
  await button(page, '确认').click()
  await told(page, '上报已更新，请重新确认')
  await expect(button(page, '不通过')).toBeHidden()
  expect(report).toMatchObject({ auditStatus: '0', auditResult: '1' })
})
