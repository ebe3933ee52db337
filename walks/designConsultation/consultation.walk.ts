import { applications } from '../../sandbox/services/designConsultation'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { tapMap } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { card, enterModule, moveMapTo, press, said } from '../support/reviewSteps'

test('a consultation gets an opinion with a well, and is answered', async ({ page }) => {
  const application = card(page, '泰城路社区卫生中心')
  await enterModule(page, 'gongdi', '排水咨询')
  await application.click()
  await press(page, '填写意见')
  await press(page, '提交')
  await said(page, '[管网现状] 不能为空')
  for (const name of ['管网现状', '排水去向', '选点说明'])
    await page.getByRole('textbox', { name }).fill(`${name}已核实`)
  await press(page, '选择接驳井')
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

test('an opinion whose answer was lost is what the reply says', async ({ page }) => {
  const application = applications.value.find(({ applyState }) => applyState === 2)!
  await enterModule(page, 'gongdi', '排水咨询')
  await page.getByRole('tab', { name: '待回复' }).click()
  await card(page, application.projectName!).click()
  await press(page, '查看意见')
  await press(page, '修改意见')
  await page.getByRole('textbox', { name: '管网现状' }).fill('北侧污水管已改为d800')
  const save = '/vrek/designAskApply/saveForm'
  orderTrouble({ path: save, calls: 1, lost: true })
  await press(page, '提交')
  await resultUnknown(page)
  await page.goBack()
  await press(page, '查看意见')
  await expect(page.getByRole('dialog', { name: '咨询意见' })).toContainText('北侧污水管已改为d800')
  const reply = page.waitForRequest((request) => request.url().includes(save))
  await press(page, '回复')
  await press(page, '确定')
  expect((await reply).postDataJSON()).toMatchObject({ pipeCurStatus: '北侧污水管已改为d800', applyState: 3 })
})
