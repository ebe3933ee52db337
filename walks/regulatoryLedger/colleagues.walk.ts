/*
 * Lets two people, or a person and a change made directly in the sandbox, work on the same record
 * at the same time. The first walk has two forms open on one draft and checks that the later save
 * joins both sets of entries. The second changes a record or its unit under an open page and
 * checks that the page notices before it acts. In both, the order matters: a page must have loaded
 * the old state before the change is made.
 */
import type { Page } from '@playwright/test'
import { regulations, regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { yearUnit } from '../../sandbox/services/regulatoryLedger/yearUnits'
import { expect, test } from '../support/fixtures'
import { holdRequest } from '../support/holdRequest'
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
  // Nobody looks after the unit yet.
  yearUnit('SP-unit2').maintPerson = ''
  // Both forms are open before anybody saves, so each starts from the same draft. The constant
  // assertion keeps every entry a pair of phone and account instead of a mixed list.
  for (const [phone, account] of [
    [page, 'jianguanyuan'],
    [colleague, 'jianguanyuan2'],
  ] as const) {
    await openList(phone, account)
    await openUnit(phone, name)
    await openRecord(phone, '已保存')
    await edit(phone)
  }
  // An audit pushes a problem on while both forms are open.
  regulationsOf('SP-unit2')[0]!.pushed = regulationsOf('SP-unit4')[0]!.pushed
  const sewageOf = (phone: Page) => region(form(phone), '污水检测井1')
  await input(sewageOf(colleague), '水量（m³/d）').fill('77')
  await toggle(form(colleague), '是否存在标识缺失').click()
  await input(region(form(colleague), '排水设施标识检查'), '数量').fill('1')
  await input(form(colleague), '管理人').fill('新管理人')
  await send(colleague, '保存')

  // What the colleague has left open keeps the record from being submitted, and the user is shown it beside his own.
  await input(form(page), '权属人').fill('新业主')
  await input(form(page), '养护人').fill('新养护人')
  // The colleague has saved a missing sign but left part of that section empty. Submitting must
  // take this in and refuse, while the user's own entries stay in the form.
  await button(form(page), '提交').click()
  await expect(page.getByText(/^\[排水设施标识检查.*不能为空$/)).toBeVisible()
  await expect(input(sewageOf(page), '水量（m³/d）')).toHaveValue('77')
  await expect(input(form(page), '养护人')).toHaveValue('新养护人')

  await toggle(sewageOf(page), '颜色气味是否异常').click()
  await send(page, '保存')
  const [draft] = regulationsOf('SP-unit2')
  // One well now holds the colleague's amount of water and the user's finding about its colour.
  expect(draft!.wsWellRlt![0]).toMatchObject({ waterContent: '77', isColorSmelError: true })
  // Owner and maintainer come from the user, the custodian from the colleague. A save that sent
  // the whole form as first loaded would have undone the latter.
  expect(yearUnit('SP-unit2')).toMatchObject({ ownerPerson: '新业主', custodian: '新管理人', maintPerson: '新养护人' })
  expect(draft!.regulationProblems!.map(({ problemType }) => problemType)).not.toContain('地面检查')
  const conclusion = draft!.dictRlt!.find(({ dictId }) => dictId === 2516)!.result
  // The conclusion is drawn from the joined findings: the colour was entered by the user, the one
  // missing sign by the colleague.
  expect(conclusion).toContain('颜色气味存在异常')
  expect(conclusion).toContain('标识缺失1处')

  await openRecord(page, '已保存')
  // Takes the draft away while its details are on the screen. Editing must then say that the
  // record has changed and close it.
  regulations.value = regulations.value.filter((record) => record !== draft)
  await button(detail(page), '编辑').click()
  await said(page, '监管信息已更新，请重新确认')
  await expect(detail(page)).toBeHidden()
})

test('an audit and a late save are about the record on the screen', async ({ page, anotherPhone }) => {
  const writer = await anotherPhone()
  await openList(page, 'jianguanpz')
  await openUnit(page, '石牌小学')
  await openRecord(page, '待片长审核')

  // Who looks at a message reads on where he was, though the unit's persons have been corrected meanwhile.
  await expect(region(detail(page), '单元监管结论')).toBeAttached()
  for (const part of ['雨水检测井1', '污水检测井1', '现场照片'])
    await region(detail(page), part).scrollIntoViewIfNeeded()
  // Set up before the message is opened, so that the reading on return is not missed.
  const readAgain = page.waitForResponse(/unitReDtailsList/)
  const unit = yearUnit('SP-unit3')
  unit.custodian = '新管理人'
  await lookAtMessage(page, 'jianguanpz')
  await readAgain
  await expect(detail(page)).toContainText('新管理人')
  // Two frames pass before the position is checked, so the new data have been drawn. Checked at
  // once, the photos could still be in view just before a jump to the top.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))))
  await expect(region(detail(page), '现场照片')).toBeInViewport()

  await button(detail(page), '通过').click()
  const [record] = regulationsOf('SP-unit3')
  // The status changes between the tap on approval and its confirmation. The confirmation must be
  // refused, and the status set here must survive.
  record!.auditStatus = '6'
  await reply(page, '确定')
  await said(page, '监管信息已更新，请重新确认')
  await expect(button(detail(page), '通过')).toBeHidden()
  expect(record!.auditStatus).toBe('6')

  // Who opens the record again sees them too, also when the unit's answer is the last to come.
  await page.goBack()
  // Holds back the unit's answer until the record has been opened, which makes it the last to
  // come. The corrected person must appear all the same.
  const answerUnit = await holdRequest(page, /unitReYearList.*unitCuuid=/)
  unit.custodian = '又一管理人'
  await openRecord(page, '待运营调度部审核')
  answerUnit()
  await expect(detail(page)).toContainText('又一管理人')

  await openList(writer, 'jianguanyuan')
  await openUnit(writer, name)
  await openRecord(writer, '已保存')
  await edit(writer)
  await input(form(writer), '权属人').fill('新业主')
  const owner = yearUnit('SP-unit2').ownerPerson
  // The record moves on while the writer's form is open, so submitting is refused. The typed owner
  // stays in the form, but the unit must keep the old one: nothing may be stored by halves.
  Object.assign(regulationsOf('SP-unit2')[0]!, { reportStstus: 3, auditStatus: '3' })
  await button(form(writer), '提交').click()
  await said(writer, '监管信息已更新，请重新确认')
  await expect(input(form(writer), '权属人')).toHaveValue('新业主')
  expect(yearUnit('SP-unit2').ownerPerson).toBe(owner)
})
