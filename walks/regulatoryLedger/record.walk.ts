/*
 * Follows supervision records through the pages of several accounts and checks the sandbox's data
 * after the steps that should change it. The first walk takes one record from writing through a
 * refusal and a correction to its passing at two levels, each on its own phone. The second opens
 * records of older versions and saves them untouched, to compare their content before and after.
 * Both read the stored content through contentOf, and each step relies on the state that the step
 * before it left behind.
 */
import type { Locator, Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { removeFeature } from '../../sandbox/city/edits'
import { lookup } from '../../sandbox/city/network'
import { storedFiles } from '../../sandbox/services/common/files'
import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { tool } from '../support/mapPage'
import {
  button,
  detail,
  edit,
  form,
  input,
  list,
  openList,
  openRecord,
  openUnit,
  region,
  reply,
  said,
  send,
  toggle,
} from './steps'

/**
 * Adds one photo to each named group. The place must have no photos yet, since its button is
 * looked up by the count 0; two groups must bring it to 上传图片(2).
 */
async function photograph(page: Page, place: Locator, ...groups: string[]) {
  await button(place, '上传图片(0)').click()
  const photos = region(page, '现场图片')
  for (const group of groups) {
    // Taken anew for each group, so that the next photo is not begun before this one is in the
    // store.
    const before = storedFiles.value.length
    await addPhoto(page, region(photos, group), '拍照')
    await expect.poll(() => storedFiles.value.length).toBe(before + 1)
  }
  await expect(photos.getByRole('progressbar')).toHaveCount(0)
  await button(photos, '返回').click()
  await expect(button(place, `上传图片(${groups.length})`)).toBeVisible()
}

async function sign(page: Page) {
  await button(form(page), '点击签名').click()
  const sheet = page.getByRole('img', { name: '签名区' })
  // Both positions are measured from the corner of the same sheet, so the drag draws one slanting
  // stroke on it.
  await sheet.dragTo(sheet, { sourcePosition: { x: 60, y: 100 }, targetPosition: { x: 220, y: 260 } })
  await button(page, '提交签名').click()
  await expect(form(page).getByRole('img', { name: '签收人签名' })).toBeVisible()
}

/**
 * Gathers what must survive a save. The file types are sorted, so the order of storing does not
 * matter, but repeated types still count. The objects inside are handed on as they are, which is
 * why callers clone the result before the record is changed again.
 */
const contentOf = (unitCuuid: string) => {
  const { dictRlt, ysWellRlt, wsWellRlt, hsWellRlt, id } = regulationsOf(unitCuuid)[0]!
  const files = storedFiles.value.filter(({ bizId }) => bizId === id).map(({ bizType }) => bizType)
  return { dictRlt: dictRlt!, wells: [...ysWellRlt!, ...wsWellRlt!, ...hsWellRlt!], files: files.sort() }
}

test('a record is written, saved, submitted, sent back, mended and passed', async ({ page, anotherPhone }) => {
  test.slow()
  const name = '员村商业广场'
  await openList(page, 'jianguanyuan')
  await openUnit(page, name)
  await button(page, '新增监管信息').click()
  const [sewage, combined, ground] = ['污水检测井1', '合流检测井1', '地面检查'].map((part) =>
    region(form(page), part),
  ) as [Locator, Locator, Locator]

  // The cancelled sewage well is counted, and takes no other part.
  await expect(form(page)).toContainText('污水检测井：2')
  // A list of patterns must match the headings in number and order, so a heading for the second
  // sewage well would fail here.
  await expect(form(page).getByRole('heading', { name: /检测井\d/ })).toHaveText([
    /^雨水检测井1/,
    /^污水检测井1/,
    /^合流检测井1/,
  ])
  await input(form(page), '权属人').fill('新业主')
  for (const well of [sewage, combined]) {
    await input(well, '氨氮浓度（mg/L）').fill('30')
    await input(well, '水量（m³/d）').fill('12')
  }
  await toggle(sewage, '颜色气味是否异常').click()
  await input(sewage, '位置描述').fill('后厨门口')
  await input(sewage, '溯源情况描述').fill('餐饮废水')
  await photograph(page, sewage, '颜色气味异常近景图', '颜色气味异常远景图')
  await toggle(ground, '是否存在地面积水').click()
  await input(ground, '数量').fill('1')
  await input(ground, '位置1').fill('车库入口')
  await photograph(page, ground, '近景图', '远景图')
  // The form words this text from the answers above: the switched-on colour and smell of the
  // sewage well, and the number 1 entered for the ground.
  await expect(input(form(page), '存在问题')).toHaveValue(
    '1.检测井情况\n污水检测井颜色气味存在异常；\n\n2.地面检查\n存在地面积水1处；\n',
  )
  await sign(page)
  await addPhoto(page, region(form(page), '现场照片'), '从相册里选取')
  await send(page, '保存')
  const saved = structuredClone(contentOf('YC-unit2'))
  // Two photos of the sewage well, two of the ground, one of the scene and the signature make six.
  expect(saved.files).toHaveLength(6)

  await openRecord(page, '已保存')
  await expect(detail(page).getByRole('img', { name: '签收人签名' })).toBeAttached()
  await edit(page)
  // A plain click instead of send, because send waits for the form to close and this attempt is
  // refused.
  await button(form(page), '提交').click()
  await said(page, '雨水检测井1还有追溯异常未处理')

  // The rain well and the sewage well share one dead end.
  const preview = region(page, '追溯预览')
  await button(sewage, /待处理1个/).click()
  await button(preview, '情况属实').click()
  await reply(page, '确定')
  await expect(preview).toContainText('(已处理)')
  await button(preview, '关闭').click()
  await expect(region(form(page), '雨水检测井1')).toContainText('异常终点1个，待处理0个')
  await send(page, '提交')
  // Confirming the dead end and submitting must leave answers, wells and files as they were saved.
  expect(contentOf('YC-unit2')).toEqual(saved)
  expect(yearUnit('YC-unit2').ownerPerson).toBe('新业主')

  const head = await anotherPhone()
  await openList(head, 'jianguanpz')
  await openUnit(head, name)
  await openRecord(head, '待片长审核')
  await button(detail(head), '不通过').click()
  await button(head, '确认').click()
  await said(head, '审批意见不能为空')
  await head.getByRole('checkbox', { name: '单元检测井水质水量监测异常' }).click()
  await input(head, '其他审批意见').fill(' 请复测水量 ')
  // The answers to the audits are lost, and the auditors go on all the same.
  const losesAnswer = () => orderTrouble({ path: '/vrek/unitRegulation/regulationAudit', calls: 1, lost: true })
  // Ordered right before the confirming tap, as the loss is meant for a single call.
  losesAnswer()
  await reply(head, '确认')

  await button(region(page, name), '关闭').click()
  await openUnit(page, name)
  await openRecord(page, '未通过')
  // The ticked opinion and the typed one are joined by a semicolon, and the space typed in front
  // is gone.
  await expect(region(detail(page), '审核意见')).toContainText(
    /邓国华\(中区分公司\)：\s*单元检测井水质水量监测异常；请复测水量/,
  )
  await edit(page)
  await input(sewage, '水量（m³/d）').fill('21')

  // The confirmation went with the form. This time the network is corrected.
  await button(sewage, /待处理1个/).click()
  // The pipes have to go before 已修改 is confirmed, since the preview is then expected to reach
  // 泵站-泵井 instead of the dead end.
  for (const pipe of lookup().linesTo('YC-D1')) removeFeature(findAccount('jianguanyuan')!, pipe)
  await button(preview, '已修改').click()
  await reply(page, '确定')
  await expect(preview).toContainText('泵站-泵井')
  // With another tool at work, the back key still leads to the form.
  await tool(page, '备案').click()
  await page.goBack()
  await send(page, '提交')

  // Passes the record at one level. It needs the list within reach at the start, and closes the
  // unit at the end.
  const pass = async (phone: Page, level: string) => {
    await openUnit(phone, name)
    await openRecord(phone, level)
    await button(detail(phone), '通过').click()
    losesAnswer()
    await reply(phone, '确定')
    await button(region(phone, name), '关闭').click()
  }
  // The unit is still open on this phone from the refusal, and pass has to search the list first.
  await button(region(head, name), '关闭').click()
  await pass(head, '待片长审核')
  await head.close()
  const dispatch = await anotherPhone()
  await openList(dispatch, 'jianguandd')
  await pass(dispatch, '待运营调度部审核')
  await expect(list(dispatch).getByRole('article')).toContainText(/已监管.*剩余2次/)
})

test('records of the four older versions are read, and saved again without loss', async ({ page }) => {
  test.slow()
  await openList(page, 'jianguanyuan')
  // The last digit of each unit's id is the version of its record, which the check after the save
  // relies on.
  for (const [unitCuuid, name, shown] of [
    ['DS-unit1', '东山花园', '抽查发现2处雨污错混接'],
    ['DS-unit2', '东山商业广场', '缺陷类型错口'],
    ['DS-unit3', '东山小学', '不一致理由管理人已更换'],
    ['DS-unit4', '东山工业园', '问题1(检查内容参考接驳井检查)井壁开裂'],
  ] as const) {
    // Cloned, because the save could otherwise change both sides of the comparison.
    const before = structuredClone(contentOf(unitCuuid))
    await openUnit(page, name)
    await openRecord(page, '未通过')
    await expect(detail(page)).toContainText(shown)
    // A section in which nothing was chosen is left out.
    await expect(region(detail(page), '其他检查')).toHaveCount(unitCuuid === 'DS-unit3' ? 1 : 0)
    await edit(page)
    await send(page, '保存')
    const after = contentOf(unitCuuid)
    // A list of one pattern also demands that there is exactly one record: the save replaces the
    // old one and keeps its version, such as '3' for DS-unit3.
    expect(regulationsOf(unitCuuid)).toMatchObject([{ version: unitCuuid.at(-1), reportStstus: 2 }])
    // Each earlier answer must still be there, while added ones are allowed. The way through JSON
    // drops keys that are undefined.
    expect(after.dictRlt).toEqual(expect.arrayContaining(JSON.parse(JSON.stringify(before.dictRlt))))
    expect(after).toMatchObject({ wells: before.wells, files: before.files })
    // The first unit is left by way of its details, the others are closed with the details still
    // open.
    if (unitCuuid === 'DS-unit1') await button(detail(page), '返回').click()
    await button(region(page, name), '关闭').click()
  }

  // What has been pushed on to be mended can no longer be changed.
  await openUnit(page, '石牌工业园')
  await openRecord(page, '未通过')
  await edit(page)
  await expect(region(form(page), '地面检查')).toContainText('地下车库入口')
  await expect(region(form(page), '地面检查').getByRole('switch')).toHaveCount(0)
})
