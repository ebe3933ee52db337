/*
 * Drives the desk page, which shows the app in a frame, and checks that orders given at the desk
 * reach the app. The steps build on each other: the refused sign-in leaves the account and
 * password in the form, the second attempt succeeds with them, and only then is there a stored
 * password to inspect and to find again after a reload.
 */
import { expect, test } from '../support/fixtures'

test.use({ viewport: { width: 1280, height: 900 }, isMobile: false, hasTouch: false })

test('what is ordered at the desk happens to the phone', async ({ page }) => {
  // The app starts twice.
  test.slow()
  await page.goto('/desk')
  const app = page.frameLocator('iframe')
  const topic = (name: string) => page.getByRole('navigation').getByRole('button', { name }).click()
  await expect(app.getByPlaceholder('请输入验证码')).toBeEnabled({ timeout: 15_000 })

  await test.step('a refused sign-in', async () => {
    await topic('服务器')
    await page.getByLabel('哪个请求').fill('/vrek/login/loginValidNew3')
    await page.getByLabel('怎么坏').selectOption('拒绝，并说明原因')
    await page.getByRole('textbox', { name: '原因' }).fill('今天不办公')
    await page.getByRole('button', { name: '安排故障' }).click()
    await expect(page.getByRole('list', { name: '已安排的故障' })).toContainText('今天不办公')

    await app.getByPlaceholder('请输入账户').fill('chenjing')
    await app.getByPlaceholder('请输入密码').fill('Velmora2024')
    await app.getByPlaceholder('请输入验证码').fill('0000')
    await app.getByRole('button', { name: '登录' }).click()
    await expect(app.getByText('今天不办公')).toBeVisible()
    // The fault is used up by the one refusal, so the next sign-in can go through.
    await expect(page.getByRole('list', { name: '已安排的故障' })).toBeHidden()
  })

  await test.step('an SMS for the new device', async () => {
    // Only the code is typed again; the account and password still stand in their fields.
    await app.getByPlaceholder('请输入验证码').fill('0000')
    await app.getByRole('button', { name: '登录' }).click()
    const sms = page.getByRole('status').getByText('您的验证码是')
    await expect(sms).toBeVisible()
    // Runs the page's clock on, to show that the message does not vanish by itself within 30
    // seconds.
    await page.clock.runFor(30_000)
    await expect(sms).toBeVisible()
  })

  await test.step('the password lies encrypted on the phone', async () => {
    const stored = await page.evaluate(async () => {
      const done = <T>(request: IDBRequest<T>) =>
        new Promise<T>((success) => (request.onsuccess = () => success(request.result)))
      const database = await done(indexedDB.open('phoneCredentials'))
      const entries: unknown[] = await done(database.transaction('entries').objectStore('entries').getAll())
      database.close()
      // The store holds keys beside encrypted texts, so whatever is not a `CryptoKey` is taken for
      // a text.
      const texts = entries.filter((entry) => !(entry instanceof CryptoKey)) as { data: ArrayBuffer }[]
      return {
        keysToRead: entries.filter((entry) => entry instanceof CryptoKey && entry.extractable).length,
        texts: texts.map(({ data }) => new TextDecoder().decode(data)),
        elsewhere: JSON.stringify({ ...localStorage, ...sessionStorage }),
      }
    })
    // A key that is not extractable can be used by the page, but its bytes cannot be exported.
    expect(stored.keysToRead).toBe(0)
    expect(stored.texts).toHaveLength(1)
    expect(stored.texts[0] + stored.elsewhere).not.toContain('Velmora2024')
  })

  await test.step('another kind of phone, also after a reload', async () => {
    await topic('手机')
    await page.getByLabel('系统').selectOption('iOS')
    await page.reload()
    await expect(page.getByLabel('系统')).toHaveValue('iOS')
    // The password comes back into the form, so what was stored can still be decrypted after the
    // reload.
    await expect(app.getByPlaceholder('请输入密码')).toHaveValue('Velmora2024')
  })
})
