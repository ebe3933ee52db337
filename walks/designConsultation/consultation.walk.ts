/*
 * Takes a drainage consultation from its opinion to the reply, and looks at the same steps when
 * answers are lost or two people correct one opinion. Opinion and reply go through the same save
 * path, and the page learns how things stand from the query. The tests therefore trouble both:
 * with the query working, a lost save can still be told, and without it the result stays unknown
 * until troubles.value is emptied.
 */
import { applications } from '../../sandbox/services/designConsultation'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import type { Opinion } from '../../src/areas/appIndex/designConsultation/designConsultService'
import { addPhoto, photosIn, replacePhoto } from '../support/addPhoto'
import { leavesOut } from '../support/answers'
import { expect, test } from '../support/fixtures'
import { tapMap } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { card, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

test('a consultation gets an opinion with a well, and is answered', async ({ page }) => {
  const application = card(page, '泰城路社区卫生中心')
  await enterModule(page, 'gongdi', '排水咨询')
  await application.click()
  await press(page, '填写意见')
  // Submitted empty first: the message names the first field that is required.
  await press(page, '提交')
  await said(page, '[管网现状] 不能为空')
  for (const name of ['管网现状', '排水去向', '选点说明'])
    await page.getByRole('textbox', { name }).fill(`${name}已核实`)
  await press(page, '选择接驳井')
  // The map is moved to the place that is tapped next, so that the well lies in view. The number
  // in 确定(1) tells that the tap hit one.
  await moveMapTo(page, { x: 42910, y: 30184 })
  await tapMap(page, { x: 42910, y: 30184 })
  await press(page, '确定(1)')
  await press(page, '提交')
  await said(page, '提交成功')

  await page.getByRole('tab', { name: '待回复' }).click()
  await application.click()
  await press(page, '查看意见')
  await expect(page.getByRole('dialog', { name: '咨询意见' })).toContainText(/排水去向已核实.*S8/)
  await press(page, '回复')
  await press(page, '确定')
  await page.getByRole('tab', { name: '已回复' }).click()
  await expect(application).toContainText('已回复')
  expect(applications.value[0]!.applyState).toBe(3)
})

const save = '/vrek/designAskApply/saveForm'

test('an opinion is written once, though its answer was lost, and the reply says what it says now', async ({
  page,
  anotherPhone,
}) => {
  // Two people sign in.
  test.slow()
  const colleague = await anotherPhone()
  // The name is noted now because the application is looked up by it later, in the lists and in
  // the store.
  const { projectName } = applications.value.find(({ applyState }) => applyState === 2)!
  for (const phone of [page, colleague]) {
    await enterModule(phone, 'gongdi', '排水咨询')
    await phone.getByRole('tab', { name: '待回复' }).click()
    await card(phone, projectName!).click()
    await press(phone, '查看意见')
  }
  // Both open their forms before either sends, so the colleague's form still holds the old 管网现状.
  // Sending it must not undo the correction made in between.
  for (const [phone, name] of [
    [page, '管网现状'],
    [colleague, '选点说明'],
  ] as const) {
    await press(phone, '修改意见')
    await phone.getByRole('textbox', { name }).fill(`${name}已更正`)
  }
  orderTrouble({ path: save, calls: 1, lost: true })
  await press(page, '提交')
  await said(page, '提交成功')
  await card(page, projectName!).click()
  await press(page, '查看意见')
  const { psWhereabouts } = applications.value.find((one) => one.projectName === projectName)!.opinion!
  // From here on the colleague's query leaves out psWhereabouts. His save must not empty it in the
  // store, which is why its value was read just before.
  await leavesOut<{ records: { opinion: Partial<Opinion> }[] }>(colleague, /designAskApply\/query/, ({ records }) =>
    records.forEach(({ opinion }) => delete opinion.psWhereabouts),
  )
  await press(colleague, '提交')
  await said(colleague, '提交成功')

  await press(page, '回复')
  await press(page, '确定')
  // The dialog still shows the opinion from before the colleague's correction, so the reply is
  // held back and the new text put up for another look.
  await said(page, '意见已更新，请重新确认')
  await expect(page.getByRole('dialog', { name: '咨询意见' })).toContainText(/管网现状已更正.*选点说明已更正/)
  // Set up after the reply that was held back, so it catches the one that is really sent, which
  // must carry both corrections.
  const reply = page.waitForRequest((request) => request.url().includes(save))
  await press(page, '回复')
  await press(page, '确定')
  const corrected = { pipeCurStatus: '管网现状已更正', remark: '选点说明已更正', psWhereabouts }
  expect((await reply).postDataJSON()).toMatchObject({ ...corrected, applyState: 3 })
})

test('what the user has sent himself does not keep him from going on, though nobody could tell at first', async ({
  page,
}) => {
  const application = card(page, '泰城路社区卫生中心')
  /** The server does what it is asked, and then answers nothing. */
  const loseContact = async () => {
    const silent = { path: '/vrek/designAskApply/query', calls: 100, status: 504 }
    // The query is silenced at the moment the save leaves, so whatever the page reads before
    // sending still works. It holds for one save, and so loseContact is called anew for the reply.
    await page.route(/saveForm/, (route) => (orderTrouble(silent), route.continue()), { times: 1 })
    orderTrouble({ path: save, calls: 1, lost: true })
  }
  await enterModule(page, 'gongdi', '排水咨询')
  await application.click()
  await press(page, '填写意见')
  for (const name of ['管网现状', '排水去向', '选点说明']) await page.getByRole('textbox', { name }).fill('已核实')
  const photos = page.getByRole('region', { name: '现场照片' })
  await addPhoto(page, photos, '拍照')
  await loseContact()
  await press(page, '提交')
  await resultUnknown(page)
  // Contact is back. The user changes his opinion before sending again, so the page must know the
  // stored one as his own and not as a colleague's.
  troubles.value = []
  await page.getByRole('textbox', { name: '选点说明' }).fill('就近接入')
  await replacePhoto(page, photos)
  await press(page, '提交')
  await said(page, '提交成功')
  expect(applications.value[0]!.opinion).toMatchObject({ pipeCurStatus: '已核实', remark: '就近接入' })

  await page.getByRole('tab', { name: '待回复' }).click()
  await application.click()
  await press(page, '查看意见')
  // The photo was sent before contact was lost and replaced afterwards; one photo means that the
  // old one did not stay beside it.
  await expect(photosIn(page)).toHaveCount(1)
  await loseContact()
  await press(page, '回复')
  await press(page, '确定')
  await resultUnknown(page)
  troubles.value = []
  // The reply is already stored by now. Sending it again has to end in success, not in a complaint
  // about a changed state.
  await press(page, '回复')
  await press(page, '确定')
  await said(page, '回复成功')
})
