/*
 * Operates the form controls of the widgets page and compares the text each field shows
 * afterwards. A picker is opened first, then its buttons are pressed inside the dialog, and the
 * field takes the value over on confirming. The second test uses dates far ahead and builds on the
 * start date it sets at the beginning.
 */
import type { Page } from '@playwright/test'
import { choose, picker, setDate } from '../support/controls'
import { expect, test } from '../support/fixtures'

async function openSample(page: Page) {
  await page.goto('/sandbox/widgets/index.html')
  return page.getByRole('region', { name: 'Controls' })
}
const press = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).click()

test('a choice counts when it is confirmed, and repeated groups keep their own', async ({ page }) => {
  const form = await openSample(page)
  // The second choice comes from another branch, so both levels of the first one have to be
  // replaced.
  await choose(form, '负责人', '二分公司', '周强')
  await choose(form, '负责人', '一分公司', '陈静')
  await expect(picker(form, '负责人')).toHaveText('一分公司 / 陈静')

  for (const [answer, text] of [
    ['取消', '请选择'],
    ['确定', '黄敏'],
  ] as const) {
    // Both rounds make the same pick, and the first cancels it, so the placeholder has to stay.
    // The option is clicked without a name, which works because the search leaves a single one.
    // Focus has to return to the field either way.
    await picker(form, '班组成员').click()
    await page.getByRole('dialog').getByRole('searchbox').fill('黄')
    await page.getByRole('option').click()
    await press(page, answer)
    await expect(picker(form, '班组成员')).toHaveText(text)
    await expect(picker(form, '班组成员')).toBeFocused()
  }

  await form.getByRole('button', { name: '添加检查井' }).click()
  const well = (number: number) => form.getByRole('group', { name: `检查井 ${number}` })
  await well(1).getByRole('radio', { name: '正常' }).check()
  // Both groups have radios of the same names. If they shared one radio group, checking this one
  // would uncheck the one in the first well.
  await well(2).getByRole('radio', { name: '异常' }).check()
  await expect(well(1).getByRole('radio', { name: '正常' })).toBeChecked()

  const name = form.getByLabel('项目名称')
  await name.fill('环市东路至中山一路段雨污分流改造及沿线检查井提升工程')
  await form.getByRole('switch', { name: '锁定' }).click()
  await expect(name).toBeDisabled()
  // A scroll height above the client height would mean that part of the long name is cut off while
  // the field is locked. One pixel is left for rounding.
  expect(await name.evaluate((field) => field.scrollHeight - field.clientHeight)).toBeLessThanOrEqual(1)
  await form.getByRole('switch', { name: '锁定' }).click()

  // Typed key by key, as a user would. The third decimal is dropped and not rounded: 1.056 reads
  // 1.05, not 1.06.
  await form.getByLabel('长度').pressSequentially('1.056')
  await form.getByRole('tab', { name: '查看' }).click()
  await expect(form.getByText('1.05米')).toBeVisible()
})

test('times are tapped in a calendar, within their limits, and can be emptied', async ({ page }) => {
  const form = await openSample(page)
  await setDate(form, '开工日期', '2090-03-10')
  await picker(form, '到场时间').click()
  // The start date of 10 March set above is the lower limit here, so 9 March cannot be tapped.
  await expect(page.getByRole('button', { name: '2090-03-09' })).toBeDisabled()
  for (const name of ['2090-03-12', '14时', '30分', '确定']) await press(page, name)
  await expect(picker(form, '到场时间')).toHaveText('2090-03-12 14:30')
  await setDate(form, '到场时间', '')
  await expect(picker(form, '到场时间')).toHaveText('请选择')

  // A day before the start begins the range anew.
  await picker(form, '工期').click()
  await page.getByLabel('开始时间').fill('2090-03-01')
  // 8 March is tapped after 20 March, and 15 March closes the range, so neither 1 nor 20 March is
  // left in the result.
  for (const name of ['2090-03-20', '2090-03-08', '2090-03-15', '确定']) await press(page, name)
  await expect(picker(form, '工期')).toHaveText('2090-03-08 至 2090-03-15')
})
