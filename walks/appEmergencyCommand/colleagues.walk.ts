/*
 * Lets two people, or a person and the sandbox itself, change the same duty data at the same time.
 * Each test opens a form, changes the stored record behind it and then submits, to see whether the
 * form notices or touches only its own part. A warning must be running before a crew turns out,
 * since the crew is attached to it; the tests therefore call inWarning first.
 */
import { dutyColumns } from '../../sandbox/services/appEmergencyCommand/dutyTable'
import { addPlace, placeNamed, pointWkt } from '../../sandbox/services/appEmergencyCommand/places'
import { crewLedBy, needWarning, reports } from '../../sandbox/services/appEmergencyCommand/records'
import { choose } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { answer, toast } from '../support/locators'
import { button, describeWater, inWarning, isOut, openCommand, radio, takePhoto } from './duty'

/**
 * User ids as the sandbox stores them. The account biaozhunzu acts as zhao, who leads the crew,
 * and pan is in it.
 */
const [zhao, xu, pan] = [2101, 2102, 2105]

test('a leader and his member report from one point, and each sees what the other has told', async ({
  page,
  anotherPhone,
}) => {
  inWarning()
  isOut(zhao, '安隆市场', { state: '已到位', members: [pan] })
  const member = await anotherPhone()
  await openCommand(page, 'biaozhunzu')
  await openCommand(member, 'yingjizuyuan')
  await button(member, '现场上报').click()
  await radio(member, '无积水').click()
  // The member's report is complete before the leader sends his, so it rests on a state that is
  // then out of date.
  await takePhoto(member)
  await button(page, '现场上报').click()
  await radio(page, '有积水').click()
  await describeWater(page)
  await button(page, '提交').click()
  await answer(page, '已经上报成功', '返回首页')
  await button(member, '提交').click()
  await toast(member, '任务点状态已更新，请重新确认')
  await expect(radio(member, '无积水')).toBeHidden()
  // The last report is still the leader's; the member's was turned down and not stored.
  expect(reports.value.at(-1)).toMatchObject({ state: '有积水', userId: zhao })
})

test('members, cars and groups that others have changed stay as they are', async ({ page }) => {
  inWarning()
  isOut(zhao, '安隆市场', { state: '已到位', members: [pan] })
  await openCommand(page, 'biaozhunzu')
  await button(page, '选择组员').click()
  await expect(page.getByRole('checkbox', { name: '潘越' })).toBeChecked()
  // He stands down by himself.
  crewLedBy(zhao)!.members = []
  await page.getByRole('checkbox').last().click()
  await button(page, '确定').click()
  await toast(page, '选择组员成功')
  // One member who is not pan: the form sends what was changed, and not its old list, which would
  // have brought him back.
  expect(crewLedBy(zhao)!.members).toHaveLength(1)
  expect(crewLedBy(zhao)!.members).not.toContain(pan)
  await button(page, '返回').click()

  await button(page, '更换设备').click()
  await page.getByPlaceholder('录入编码').fill('0012')
  // The car changes while the form is open. Only the device was typed, so the new car must stay
  // and just videoNo may follow.
  Object.assign(crewLedBy(zhao)!, { mainCars: '粤A·D1003' })
  await button(page, '确定').click()
  await answer(page, '更换车辆设备成功', '确定')
  expect(crewLedBy(zhao)).toMatchObject({ mainCars: '粤A·D1003', videoNo: expect.stringContaining('P0012') })
})

test('two captains configure their groups', async ({ page }) => {
  await openCommand(page, 'yingjitongzhi')
  await answer(page, '未处理的消息', '取消')
  await button(page, /^通知中心/).click()
  await page.getByText('请配置本班各小组').click()
  await button(page, '配置出勤类型').click()
  await choose(page, '第二组的出勤类型', '巡防组')
  // Another captain sets the last group while this page still shows its old type. Only the fourth
  // column was chosen here, so both changes must survive.
  dutyColumns.value[4]!.freeType = '标准组'
  await button(page, '确定').click()
  await answer(page, '是否确认出勤类型配置？', '确定')
  await expect.poll(() => dutyColumns.value.slice(3)).toMatchObject([{ freeType: '巡防组' }, { freeType: '标准组' }])
})

test('a hand-over goes to nobody who has turned out, and a point is moved only where it was', async ({ page }) => {
  inWarning()
  const { x, y } = placeNamed('安隆市场')
  // The place has to exist before isOut, which looks it up by name.
  const gate = addPlace({ name: '市场北门', x: x + 0.001, y }, needWarning().startId)
  isOut(zhao, gate.name, { state: '已到位' })
  await openCommand(page, 'biaozhunzu')
  await button(page, '交接班').click()
  await radio(page, /许峰/).click()
  // The chosen successor turns out after he was picked, so the hand-over is refused and the choice
  // is cleared.
  isOut(xu, '东涌立交桥底')
  await button(page, '确定').click()
  await toast(page, '接班人状态已更新，请重新确认')
  await expect(radio(page, /许峰/)).not.toBeChecked()
  await button(page, '返回').click()

  await button(page, '修改任务地点').click()
  // Waits until the present name has loaded, as a late load could overwrite what is typed next.
  await expect(page.getByLabel('任务名称')).not.toHaveValue('')
  await page.getByLabel('任务名称').fill('市场后门')
  const moved = { x: gate.x + 0.002, y }
  // The position is stored twice, as x and y and as text, so both are moved together.
  Object.assign(gate, moved, { wkt: pointWkt(moved) })
  const confirm = async () => {
    await button(page, '确定').click()
    await answer(page, '是否修改任务', '确定')
  }
  await confirm()
  await toast(page, '任务地点已更新，请重新确认')
  expect(gate).toMatchObject({ name: '市场北门', ...moved })
  // The same press works now, because the form has learned the new position. The typed name was
  // kept, and the point stays where it was moved to.
  await confirm()
  await answer(page, '修改任务点成功', '返回首页')
  expect(gate.name).toBe('市场后门')
})
