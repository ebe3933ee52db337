import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { expect, test } from '../support/fixtures'
import { lookAtMessage } from '../support/lookAtMessage'
import {
  button,
  detail,
  edit,
  form,
  input,
  openList,
  openRecord,
  openUnit,
  region,
  reply,
  said,
  send,
  toggle,
} from './steps'

const name = '石牌商业广场'

test('two supervisors fill in one draft, and neither takes back what the other has entered', async ({
  page,
  anotherPhone,
}) => {
  const colleague = await anotherPhone()
  for (const [phone, account] of [
    [page, 'jianguanyuan'],
    [colleague, 'jianguanyuan2'],
  ] as const) {
    await openList(phone, account)
    await openUnit(phone, name)
    await openRecord(phone, '已保存')
    await edit(phone)
  }
  const sewage = region(form(colleague), '污水检测井1')
  await input(sewage, '水量（m³/d）').fill('77')
  await toggle(form(colleague), '是否存在标识缺失').click()
  await input(region(form(colleague), '排水设施标识检查'), '数量').fill('1')
  await input(form(colleague), '管理人').fill('新管理人')
  await send(colleague, '保存')

  await toggle(region(form(page), '污水检测井1'), '颜色气味是否异常').click()
  await input(form(page), '权属人').fill('新业主')
  await send(page, '保存')
  const [draft] = regulationsOf('SP-unit2')
  expect(draft!.wsWellRlt![0]).toMatchObject({ waterContent: '77', isColorSmelError: true })
  expect(yearUnit('SP-unit2')).toMatchObject({ ownerPerson: '新业主', custodian: '新管理人' })
  const conclusion = draft!.dictRlt!.find(({ dictId }) => dictId === 2516)!.result
  expect(conclusion).toContain('颜色气味存在异常')
  expect(conclusion).toContain('标识缺失1处')
})

test('an audit and a late save are about the record on the screen', async ({ page, anotherPhone }) => {
  const writer = await anotherPhone()
  await openList(page, 'jianguanpz')
  await openUnit(page, '石牌小学')
  await openRecord(page, '待片长审核')

  // Who looks at a message reads on where he was.
  await expect(region(detail(page), '单元监管结论')).toBeAttached()
  for (const part of ['雨水检测井1', '污水检测井1', '现场照片'])
    await region(detail(page), part).scrollIntoViewIfNeeded()
  const readAgain = page.waitForResponse(/unitReDtailsList/)
  await lookAtMessage(page, 'jianguanpz')
  await readAgain
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
  await expect(region(detail(page), '现场照片')).toBeInViewport()

  await button(detail(page), '通过').click()
  const [record] = regulationsOf('SP-unit3')
  record!.auditStatus = '6'
  await reply(page, '确定')
  await said(page, '监管信息已更新，请重新确认')
  await expect(button(detail(page), '通过')).toBeHidden()
  expect(record!.auditStatus).toBe('6')

  await openList(writer, 'jianguanyuan')
  await openUnit(writer, name)
  await openRecord(writer, '已保存')
  await edit(writer)
  await input(form(writer), '权属人').fill('新业主')
  const owner = yearUnit('SP-unit2').ownerPerson
  Object.assign(regulationsOf('SP-unit2')[0]!, { reportStstus: 3, auditStatus: '3' })
  await button(form(writer), '提交').click()
  await said(writer, '监管信息已更新，请重新确认')
  await expect(input(form(writer), '权属人')).toHaveValue('新业主')
  expect(yearUnit('SP-unit2').ownerPerson).toBe(owner)
})
