/*
 * Three browser tests take an account through its forms: applying for a user name, resetting a
 * password by SMS and changing one in the personal centre. They drive the page by its visible
 * roles and labels, and reach past it into the sandbox to order failures with orderTrouble, to
 * read the sent SMS and to look up the stored account. The first test is one chain: the user
 * applied for in its first step is approved in the second and gets a new password in the third, so
 * the steps cannot run alone or in another order.
 */
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { sentSms } from '../../sandbox/sms'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'
import { enter, ready, signIn, submit } from '../support/signIn'

const home = (page: Page) => page.getByRole('navigation', { name: '功能' })
const send = (page: Page) => page.getByRole('button', { name: '提交' }).click()

/** Goes down a tree, level by level. */
async function choose(page: Page, field: string, path: string[]) {
  await page.getByRole('combobox', { name: field }).click()
  for (const name of path) await page.getByRole('option', { name }).click()
  // The picker is expected to close by itself after the last name. Waiting for that keeps the next
  // entry from meeting a dialog that still covers the form.
  await expect(page.getByRole('dialog', { name: field, exact: true })).toBeHidden()
}

test('somebody new applies, is approved, and later resets a lost password', async ({ page, phone }) => {
  // Triples the time limit, since three long steps share this one test.
  test.slow()
  await phone.used()
  const unitsPath = '/vrek/registerApply/getOrgTree'
  // Ordered before the page is opened, so that even the earliest request for the units fails. 99
  // calls are enough to outlast repeated loading until the trouble is called off below.
  orderTrouble({ path: unitsPath, calls: 99, msg: '组织架构正在维护' })
  await page.goto('/')
  await ready(page)

  await test.step('the application', async () => {
    await page.getByRole('button', { name: '注册' }).click()
    const name = page.getByLabel('姓名')
    // The name is typed key by key to meet the field's limit as a user would: 21 characters go in,
    // 20 stay.
    await name.pressSequentially('王'.repeat(21))
    await expect(name).toHaveValue('王'.repeat(20))
    await name.fill('王芳')
    await page.getByLabel('密码：', { exact: true }).fill('Paishui2024')
    // The login name is not typed by the test: the form derives it from the name, 王芳 giving
    // wangfang. The later steps sign in with it.
    await expect(page.getByLabel('登录账户')).toHaveValue('wangfang')
    await page.getByLabel('确认密码').fill('Paishui2024')
    const unit = page.getByRole('combobox', { name: '所属单位' })
    await unit.click()
    await expect(unit).toHaveText('暂无可选项，点此重新加载')
    // Zero calls ends the trouble for this path, so the next click on the field can load the tree.
    orderTrouble({ path: unitsPath, calls: 0 })
    await choose(page, '所属单位', ['中区分公司', '巡查班'])
    await choose(page, '所属职位', ['分公司', '分公司/巡查员'])
    // This number already belongs to liwei, so the application is refused and names him. The one
    // filled in next is free.
    await page.getByLabel('电话').fill('13800000002')
    await send(page)
    await expect(page.getByText('您已提交过注册申请，用户名为【liwei】')).toBeVisible()

    await page.getByLabel('电话').fill('13911112222')
    // After a plain 502 the form must keep its entries: the next attempt presses the button
    // without filling in anything again.
    orderTrouble({ path: '/vrek/registerApply/save', calls: 1, status: 502 })
    await send(page)
    await expect(page.getByText('注册失败，请稍后再试')).toBeVisible()
    // The user learns his name also when the answer was lost.
    orderTrouble({ path: '/vrek/registerApply/save', calls: 1, lost: true })
    await send(page)
    await expect(page.getByText('注册成功，您的用户名为 \nwangfang')).toBeVisible()
  })

  await test.step('the approval', async () => {
    // Before the approval, even the right password gets the same message as a wrong one.
    await submit(page, 'wangfang', 'Paishui2024')
    await expect(page.getByText('用户名或密码错误')).toBeVisible()
    // Posted straight to the sandbox, not through a screen of the app.
    await page.request.post('/desk/api/approve', { data: { loginName: 'wangfang' } })
    await ready(page)
    await enter(page, 'wangfang', 'Paishui2024')
    await expect(home(page)).toContainText('安全生产')
  })

  await test.step('the lost password', async () => {
    await page.reload()
    await ready(page)
    await page.getByRole('button', { name: '重置密码' }).click()
    const sms = page.getByRole('button', { name: '获取手机验证码' })
    await sms.click()
    await expect(page.getByText('请先填写账号、所属单位、手机号')).toBeVisible()

    await page.getByLabel('登录帐号').fill('wangfang')
    await choose(page, '所属单位', ['排水公司', '中区分公司', '巡查班'])
    // Differs from the number given in the application in its last digit alone, so the account and
    // unit are right and the phone is what gets refused.
    await page.getByLabel('手机号').fill('13911112223')
    await sms.click()
    await expect(page.getByText('您填写的资料不正确，请核对后录入')).toBeVisible()
    await page.getByLabel('手机号').fill('13911112222')
    await sms.click()
    await expect(page.getByText('验证码已发送成功')).toBeVisible()
    await expect(page.getByRole('button', { name: '重新发送(60)' })).toBeDisabled()

    const code = sentSms.value[0]!.code
    const smsCode = page.getByPlaceholder('短信验证码')
    // The code must be wrong whatever was sent: normally 000000 is typed, and if that happens to
    // be the real code, 1 is typed instead.
    await smsCode.fill(code === '000000' ? '1' : '000000')
    await page.getByRole('dialog').getByPlaceholder('请输入验证码').fill('0000')
    await page.getByLabel('新密码').fill('Paishui2025')
    // Two things are wrong at once, the repeated password and the SMS code. The mismatch is told
    // first, and the code is found wrong once the passwords agree.
    await page.getByLabel('确认密码').fill('Paishui2024')
    await send(page)
    await expect(page.getByText('两次输入密码不一致!')).toBeVisible()
    await page.getByLabel('确认密码').fill('Paishui2025')
    await send(page)
    await expect(page.getByText('密码修改失败')).toBeVisible()
    // Nothing has to be filled in again but what was wrong.
    await smsCode.fill(code)
    await send(page)
    await page.getByRole('alertdialog').filter({ hasText: '密码修改成功!' }).getByRole('button').click()
    await expect(page.getByLabel('登录帐号')).toBeHidden()

    await submit(page, 'wangfang', 'Paishui2025')
    await page.getByRole('button', { name: '同意' }).click()
    await expect(home(page)).toBeVisible()
  })
})

test('the SMS countdown goes on while the form is closed', async ({ page, phone }) => {
  await phone.used()
  await page.goto('/')
  await ready(page)
  const open = () => page.getByRole('button', { name: '重置密码' }).click()
  await open()
  await page.getByLabel('登录帐号').fill('liwei')
  await choose(page, '所属单位', ['排水公司', '中区分公司', '巡查班'])
  await page.getByLabel('手机号').fill('13800000002')
  await page.getByRole('button', { name: '获取手机验证码' }).click()
  await expect(page.getByRole('button', { name: '重新发送(60)' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  // 60 seconds less 20 leaves about 40. The pattern below accepts 30 to 49, which leaves room for
  // seconds that pass between the steps.
  await page.clock.runFor(20_000)
  await open()
  // The entries are gone while the countdown is still running, so the countdown must not live and
  // die with the form.
  await expect(page.getByLabel('登录帐号')).toHaveValue('')
  await expect(page.getByRole('button', { name: /重新发送\([34]\d\)/ })).toBeDisabled()
  // Together with the 20 seconds above this makes the full 60, after which the button has its
  // first label again.
  await page.clock.runFor(40_000)
  await expect(page.getByRole('button', { name: '获取手机验证码' })).toBeEnabled()
})

test('the personal centre knows who somebody is, and changes the password', async ({ page }) => {
  await signIn(page, 'liwei')
  await expect(async () => {
    // What is open over the home closes first.
    await page.evaluate(() => (location.hash = '#/personalCenter'))
    // The short limit ends a fruitless try after half a second, so that toPass soon sets the
    // address again.
    await expect(page.getByRole('heading', { name: '李伟' })).toBeVisible({ timeout: 500 })
  }).toPass()
  await page.getByRole('button', { name: '个人信息' }).click()
  await expect(page.getByRole('dialog')).toContainText('中区分公司 巡查班')
  await page.getByRole('button', { name: '关闭' }).click()

  await page.getByRole('button', { name: '修改密码' }).click()
  const fill = async (old: string, next: string) => {
    await page.getByLabel('原密码').fill(old)
    await page.getByLabel('新密码').fill(next)
    await page.getByLabel('确认密码').fill(next)
    await page.getByRole('button', { name: '确定' }).click()
  }
  await fill('Velmora2023', 'Paishui2024')
  await expect(page.getByText('原密码错误')).toBeVisible()
  // The dialog stays open after the refusal, so the second attempt fills the same fields without
  // opening it anew.
  await fill('Velmora2024', 'Paishui2024')
  await expect(page.getByText('密码修改成功')).toBeVisible()
  // The message alone would not prove the change, so the account held by the sandbox is checked
  // too.
  expect(findAccount('liwei')!.password).toBe('Paishui2024')

  await page.getByRole('button', { name: '修改密码' }).click()
  // Typed and then cancelled, to show at the end that the old password is not still in the field
  // when the dialog is opened again.
  await page.getByLabel('原密码').fill('Paishui2024')
  await page.getByRole('button', { name: '取消' }).click()
  readAll(findAccount('liwei')!)
  await page.getByRole('button', { name: '首页' }).click()
  // Its title shows already while it loads; there is a step back only when it is there.
  await expect(page).toHaveURL(/#\/safeProduction$/)
  await page.goBack()
  await page.getByRole('button', { name: '修改密码' }).click()
  await expect(page.getByLabel('原密码')).toHaveValue('')
})
