/*
 * Walks through the app with the phone's back key and with a screen whose code is slow or does not
 * come. The first test presses back at the login, in a screen, on the home and over the question
 * about leaving. The second holds the screen's code back and then lets it fail, so that a load can
 * be given up, missed and tried again.
 */
import { expect, test } from '../support/fixtures'
import { enter, ready, signIn } from '../support/signIn'

test('the back key leads back to where the user was, and asks before it leaves the app', async ({ page, phone }) => {
  // So small that the menu has to be scrolled.
  await page.setViewportSize({ width: 320, height: 480 })
  await phone.used()
  const back = () => phone.happens('backbutton')
  const question = page.getByRole('alertdialog')

  await page.goto('/')
  await ready(page)
  await page.clock.runFor(1000)
  await back()
  await enter(page, 'chenjing')

  const last = page.getByRole('button', { name: '管线迁改' })
  await last.click()
  await expect(page.getByRole('heading', { name: '管线迁改' })).toBeVisible()
  await back()
  await expect(last).toBeInViewport()

  await back()
  await expect(question).toHaveText(/是否退出app\?/)
  // Back closes the question without leaving, so it has to be called up again before 确定 can end
  // the app.
  await back()
  await expect(question).toBeHidden()
  await expect(page).toHaveURL(/#\/appLogin$/)
  await back()
  await question.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/closed/)
})

test('a screen is announced while it loads, can be given up, and says when it does not come', async ({ page }) => {
  const tile = page.getByRole('button', { name: '接收统计' })
  const title = page.getByRole('heading', { name: '接收统计' })
  const code = '**/AppStatistics-*.js*'

  let release = () => {}
  const held = new Promise<void>((done) => (release = done))
  // Each request for the screen's code waits for release() and is then aborted. Once released,
  // held stays resolved, so the second tap fails without a wait.
  await page.route(code, async (route) => {
    await held
    await route.abort()
  })
  // Only now: the home asks for its tiles' screens by itself.
  await signIn(page, 'chenjing')
  await tile.click()
  await expect(title).toBeVisible()
  await expect(page).toHaveURL(/#\/appHome$/)
  await page.getByRole('button', { name: '返回' }).click()
  await expect(title).toBeHidden()

  const failed = page.getByText('页面未能打开，请检查网络后重试')
  release()
  await expect(failed).toBeHidden()
  await tile.click()
  await expect(failed).toBeVisible()
  await expect(title).toBeHidden()

  await page.unroute(code)
  await tile.click()
  await expect(page).toHaveURL(/#\/appStatistics$/)
  await expect(title).toBeVisible()
})
