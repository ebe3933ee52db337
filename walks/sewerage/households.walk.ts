/*
 * Follows households through the map and the forms: adding one, changing it after an unclear
 * result, moving it, hooking wells to it and finding it from the map. Points are chosen either by
 * moving the map under its centre or by tapping coordinates, and the helpers below wrap these
 * steps. Answers are lost or held back at chosen moments, after which the sandbox's records are
 * compared with what the user meant to store. The main concern is that a repeated submission
 * neither doubles a household nor leaves old hook-ups behind.
 */
import type { Page } from '@playwright/test'
import { hookUps, households } from '../../sandbox/city/households'
import { featuresOf } from '../../sandbox/city/network'
import { connections } from '../../sandbox/city/units'
import { filesOf } from '../../sandbox/services/sewerage/files'
import { orderTrouble } from '../../sandbox/trouble'
import { button, panel, tapAt } from '../facility/steps'
import { addPhoto, replacePhoto } from '../support/addPhoto'
import { choose, picker } from '../support/controls'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
import { answer } from '../support/locators'
import { lookAtMessage } from '../support/lookAtMessage'
import { mapPage, placeInView } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { entry, told } from '../unitList/steps'
import { field, openHousehold, openHouseholds, photosOf, tick } from './steps'

const named = (name: string) => households.value.filter((household) => household.name === name)
/**
 * An empty array vanishes in flatMap, so this filters and maps in one pass. The order of the
 * records is kept, and the tests rely on it when they compare lists or take the last well.
 */
const wellsOf = (cuuid: string) => hookUps.value.flatMap((one) => (one.sewageCuuid === cuuid ? one.wellCuuid : []))

async function aimAt(page: Page, x: number, y: number, next = '下一步') {
  // The button shows that the step is open. Only then is the map moved, because the step takes its
  // point from the map's centre: aiming at 42860 is later stored as that x.
  await expect(button(page, next)).toBeVisible()
  await page.evaluate(([east, north]) => window.mapStore.map!.mapEntity.setCenter(east!, north!, 13), [x, y])
}

const centre = (page: Page) =>
  page.evaluate(() => {
    const { x, y } = window.mapStore.map!.baseView.center
    // Rounded to whole units, so that two readings of the same place compare as equal.
    return [x, y].map(Math.round)
  })

const loses = (path: string) => orderTrouble({ path: `/vrek/${path}`, calls: 1, lost: true })

async function fillNew(page: Page) {
  await field(page, '排水户名称').fill('阿婆牛杂')
  await choose(page, '排水户类别', '餐饮类')
  await tick(page, '排水户级别', '一级排水户')
  await field(page, '门牌号').fill('18号')
  for (const facility of ['隔油池', '格栅', '沉淀池', '其他预处理设施']) await tick(page, facility, '无')
  await addPhoto(page, photosOf(page, '现场照片'), '拍照')
}

/**
 * Wells are told apart by x alone, since y is fixed: 42790 finds CU-JS1 and 42760 finds CU-JH1. A
 * household form must be open, and it is open again at the end.
 */
async function pickWell(page: Page, x: number, name: string) {
  await button(page, '挂接接驳（户）井').click()
  // The single character fits both names used in these tests, 阿婆牛杂 and 阿公牛杂.
  await expect(panel(page, '设施挂接')).toContainText('排水户：阿')
  await tapAt(page, { x, y: 30216 }, 15)
  await expect(panel(page, '设施挂接')).toContainText(name)
  await button(page, '提交').click()
  await expect(panel(page, '接驳井信息')).toContainText(name)
}

test('a new household is stored once, though its answer is lost and its hook-up fails at first', async ({ page }) => {
  await openHouseholds(page, 'huxuncha')
  await button(page, '新增').click()
  await aimAt(page, 42785, 30242)
  await button(page, '下一步').click()
  await expect(picker(page, '所在排水单元')).toHaveText('甲单元')
  await button(page, '提交').click()
  await told(page, '请填写排水户名称')

  await fillNew(page)

  // The way to the tool that adds a well, and back, leaves the form as it was.
  await button(page, '挂接接驳（户）井').click()
  await button(page, '新增接驳（户）井').click()
  await button(panel(page, '新增设施'), '取消').click()
  await expect(field(page, '排水户名称')).toHaveValue('阿婆牛杂')

  await pickWell(page, 42790, '接驳井 CU-JS1')

  // Two troubles meet in one submission: the household is stored but its answer is lost, and the
  // first attempt to hook up the well fails.
  loses('sewageUser/saveOrUpdateSewageUser')
  orderTrouble({ path: '/vrek/sewageUserWellRlt/saveRlt', calls: 1, status: 500 })
  await button(page, '提交').click()
  await expect.poll(() => named('阿婆牛杂')).toHaveLength(1)
  await expect(page.getByText(/提交成功但挂接失败|服务暂时不可用/)).toBeVisible()
  // The second submission must go on with the household already stored. One that started from
  // scratch would leave a twin, which the destructuring below would bring to light.
  await button(page, '提交').click()
  await expect(entry(page, '阿婆牛杂')).toBeVisible()
  const [stored, ...twins] = named('阿婆牛杂')
  expect(twins).toEqual([])
  expect(wellsOf(stored!.cuuid)).toEqual(['CU-JS1'])

  // The map knows it too: in its unit, and under a tap.
  await button(panel(page, '排水户列表'), '返回').click()
  await expect(panel(page, '排水户列表')).toBeHidden()
  await tapAt(page, { x: 42805, y: 30232 }, 15)
  await expect(panel(page, '甲单元').getByRole('button', { name: '餐饮类' })).toContainText('3')
  await tapAt(page, stored!, 15)
  await expect(panel(page, '阿婆牛杂')).toContainText('一级排水户')
})

test('what is changed after an unknown result takes the place of what was there before', async ({ page }) => {
  test.slow()
  // Counted before anything is added; two names are submitted in this test, yet only one household
  // may be there in the end.
  const { length } = households.value
  await openHouseholds(page, 'huxuncha')
  await button(page, '新增').click()
  await aimAt(page, 42785, 30242)
  await button(page, '下一步').click()
  await fillNew(page)
  await pickWell(page, 42790, 'CU-JS1')

  /** The server has taken it, and then the line is dead for a while. */
  async function submitInDoubt(step: string, question: string) {
    loses(step)
    // The request that would settle the doubt fails as well, so the page cannot find out what was
    // stored. Once it has said so, the order with zero calls lifts the trouble.
    orderTrouble({ path: `/vrek/${question}`, calls: 100, status: 504 })
    await button(page, '提交').click()
    await resultUnknown(page)
    orderTrouble({ path: `/vrek/${question}`, calls: 0 })
  }
  await submitInDoubt('sewageUser/saveOrUpdateSewageUser', 'sewageUser/findPshList')
  await field(page, '排水户名称').fill('阿公牛杂')
  await replacePhoto(page, photosOf(page, '现场照片'))
  await submitInDoubt('sewageUserWellRlt/saveRlt', 'sewageUserWellRlt/listBySewage')
  // The server already has this hook-up although the page never heard so. Taking it off the form
  // must therefore remove it there too, or the household would end with both wells.
  await button(page, '移除CU-JS1').click()
  await answer(page, '是否删除接驳井', '确定')
  await pickWell(page, 42760, 'CU-JH1')
  await button(page, '提交').click()
  await expect(entry(page, '阿公牛杂')).toBeVisible()
  expect(households.value).toHaveLength(length + 1)
  const { cuuid } = named('阿公牛杂')[0]!
  expect(wellsOf(cuuid)).toEqual(['CU-JH1'])
  expect(filesOf(cuuid)).toHaveLength(1)
})

test('a household is moved, gets a well that is added for it, and loses another', async ({ page }) => {
  await openHouseholds(page, 'huxuncha')
  await openHousehold(page, '甲单元2号')
  // Who looks at a well and goes on to the hook-ups still sees it.
  await aimAt(page, 42790, 30216, '接驳管理')
  const atWell = await centre(page)
  await button(page, '接驳管理').click()
  await expect(entry(page, 'CU-JS1')).toBeVisible()
  expect(await centre(page)).toEqual(atWell)
  await button(page, '新增挂接').click()
  await tapAt(page, { x: 42790, y: 30216 }, 15)
  await told(page, '该接驳井已选择')
  // On a slow server the next well is tapped before the last one is found.
  const findFirst = await holdRequest(page, /queryPipeLayerFeatureByPoint/)
  await tapAt(page, { x: 42760, y: 30216 }, 15)
  await expect(button(page, '确认')).toHaveAttribute('aria-busy', 'true')
  await tapAt(page, { x: 42760, y: 30184 }, 15)
  await expect(panel(page, '已选接驳井')).toContainText('CU-S3')
  findFirst()
  await expect(panel(page, '已选接驳井')).toContainText('CU-JH1')
  // Looking at a message takes the user away from the picking, and the chosen wells must still be
  // there afterwards.
  await lookAtMessage(page, 'huxuncha')
  await expect(panel(page, '已选接驳井')).toContainText('CU-S3')
  loses('sewageUserWellRlt/saveRlt')
  await button(page, '确认').click()
  loses('sewageUserWellRlt/deleteRlt')
  await button(entry(page, 'CU-JS1'), '删除').click()
  await answer(page, '是否删除接驳井', '确定')
  await expect(entry(page, 'CU-JS1')).toBeHidden()
  // The wells stand in the order they were tapped, not in the order they were found: CU-S3 was
  // answered first and still comes second.
  expect(wellsOf('PSH2')).toEqual(['CU-JH1', 'CU-S3'])

  // Leaving while picking gives the taps back to the map.
  await button(page, '新增挂接').click()
  await page.goBack()
  await expect(button(page, '接驳管理')).toBeVisible()
  // As long as this flag is set, the picking step has the taps and the map's own reaction to them
  // stays off.
  expect(await (await mapPage(page)).evaluate((map) => map.isPsClick)).toBe(false)
  await expect(panel(page, '接驳情况')).toBeHidden()
  await button(page, '更多信息 ›').click()
  const facts = page.getByRole('region', { name: '基本信息' })
  await expect(facts).toContainText('广东省广州市天河区安隆街道泰城路155号')
  await expect(facts.getByRole('textbox')).toHaveCount(0)
  await page.goBack()
  await expect.poll(() => placeInView(page)).toEqual([42759, 30217])

  await button(page, '编辑').click()
  await field(page, '门牌号').fill('2号之一')
  await button(panel(page, '基本信息'), '修改').click()
  await aimAt(page, 42860, 30240)
  // A double tap must not step back past the form.
  await button(page, '下一步').evaluate((next: HTMLElement) => [1, 2].forEach(() => next.click()))
  await expect(picker(page, '所在排水单元')).toHaveText('乙单元')

  // A connection well that is added on the way is tied to its unit, and can be chosen then.
  const newWell = { x: 42855, y: 30225 }
  await button(page, '挂接接驳（户）井').click()
  await button(page, '新增接驳（户）井').click()
  await aimAt(page, newWell.x, newWell.y, '提交')
  await page.getByRole('radio', { name: '接驳井 污水' }).click()
  await button(panel(page, '新增设施'), '提交').click()
  await button(page.getByRole('dialog'), '确认').click()
  await answer(page, '请为该接驳井挂接排水单元', '开始挂接')
  await button(panel(page, '乙单元'), '挂接').click()
  await expect(field(page, '门牌号')).toHaveValue('2号之一')
  await button(page, '挂接接驳（户）井').click()
  await tapAt(page, newWell, 15)
  // The new well's name is not known in advance, so the panel is recognised by the part that well
  // names share.
  await button(panel(page, '设施挂接').filter({ hasText: '接驳井 CU-' }), '提交').click()

  await button(page, '提交').click()
  await expect(panel(page, '排水户列表')).toBeVisible()
  expect(households.value[1]).toMatchObject({ unitCuuid: 'unit2', fields: { housenumber: '2号之一' } })
  expect(Math.round(households.value[1]!.x)).toBe(42860)
  const well = featuresOf('gzgxchartTemp').at(-1)!
  expect(well.path).toEqual([[newWell.x, newWell.y]])
  // The household's hook-up refers to the well by cuuid, while the unit's connection below refers
  // to it by usid. Both must point to the feature just added.
  expect(wellsOf('PSH2').at(-1)).toBe(well.fields.cuuid)
  expect(connections.value.at(-1)).toMatchObject({ unit: 'unit2', well: well.fields.usid })
})

test('a cluster and a well on the low map above the list lead to their households', async ({ page }) => {
  await openHouseholds(page, 'huxuncha')
  const listed = panel(page, '排水户列表').getByRole('article')
  const row = (box: string, name: string) =>
    page.getByRole('region', { name: box, exact: true }).getByRole('button', { name })
  // The clusters are drawn some time after the map has moved.
  await expect(async () => {
    await tapAt(page, { x: 42765, y: 30217 }, 11)
    await expect(row('排水户', '居民类')).toBeVisible({ timeout: 4000 })
  }).toPass()
  await row('排水户', '居民类').click()
  await expect(listed).toHaveText([/甲单元2号/])

  await tapAt(page, { x: 42790, y: 30216 }, 15)
  await row('挂接情况', '排水户').click()
  await expect(listed).toHaveCount(12)

  // Positions 8 and 9 are 甲单元9号 and 甲单元10号. They are opened in that order, so going back meets 10号
  // first.
  for (const household of households.value.slice(8, 10)) {
    await tapAt(page, household, 15)
    await expect(panel(page, household.name)).toBeVisible()
  }
  // The way back is not barred by a list that opens its household again.
  for (const name of ['甲单元10号', '甲单元9号']) {
    await page.goBack()
    // Given as an array, the expectation also fixes the count: exactly one household may be
    // listed.
    await expect(listed).toHaveText([new RegExp(name)])
  }
  await page.goBack()
  await expect(panel(page, '排水户列表')).toBeHidden()
  expect(page.url()).not.toContain('sewerage')
})
