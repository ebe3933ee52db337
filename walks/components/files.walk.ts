/*
 * Scans codes and downloads files on a signed-in widgets page, with a phone played by the browser.
 * The scan test reads and writes that phone's state in local storage, under browserPhone, while
 * the phone fixture sends key events and sets answers. The two download tests cover both places a
 * file can end up: the phone's folder or the browser's own download.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { startSession } from '../../sandbox/sessions'
import { expect, test } from '../support/fixtures'

/**
 * The session is started here and its token goes along in the address, so the tests need no
 * sign-in screen.
 */
const openWidgets = (page: Page) =>
  page.goto(`/sandbox/widgets/index.html?token=${startSession(findAccount('chenjing')!)}`)

test('a code is scanned, and a scan given up leaves no trace', async ({ page, phone }) => {
  await openWidgets(page)
  const scan = page.getByRole('button', { name: '扫一扫' })
  const scanner = page.getByRole('dialog', { name: '扫描二维码' })
  const result = page.getByLabel('扫码结果')
  // The entry may not exist yet. The empty object and the optional chaining then give undefined,
  // and the poll goes on instead of throwing.
  const seen = () => page.evaluate(() => JSON.parse(localStorage.browserPhone ?? '{}').scanner?.torch)

  await scan.click()
  await expect(page.getByText('镜头前还没有二维码')).toBeVisible()
  await expect(scan).toBeHidden()
  await scanner.getByRole('button', { name: '手电筒' }).click()
  await expect.poll(seen).toBe('on')
  // The torch is still on when the back key ends the scan, so giving up has to switch it off,
  // bring the page back and take the class off the html element.
  await phone.happens('backbutton')
  await expect(scanner).toBeHidden()
  await expect(result).toHaveText('没有扫到')
  await expect(scan).toBeVisible()
  await expect.poll(seen).toBe('off')
  await expect(page.locator('html')).not.toHaveClass(/scanningQRCode/)

  await scan.click()
  await expect(scanner).toBeVisible()
  // The code arrives while the scanner is already open. It holds a space, Chinese characters and
  // an ampersand, which have to come through unchanged.
  await page.evaluate(() => (localStorage.browserPhone = '{"scanner":{"code":"https://well.example/?id=井盖 7&x=1"}}'))
  await expect(result).toHaveText('https://well.example/?id=井盖 7&x=1')
  await expect(scanner).toBeHidden()
})

/**
 * Both download tests use this pattern, so the name has the same form whoever keeps the file.
 */
const name = /^竣工图 第2版_\d{13}\.txt$/

test("a file is kept in the app's folder on the phone", async ({ page, context }) => {
  await openWidgets(page)
  await page.getByRole('button', { name: '下载文件' }).click()
  await expect(page.getByText('文件已保存在【Velmora】文件夹下')).toBeVisible()

  // A second page in the same context shares storage with the first one.
  const desk = await context.newPage()
  await desk.setViewportSize({ width: 1280, height: 900 })
  await desk.goto('/desk#phone')
  await expect(desk.getByRole('list', { name: '手机里的文件' }).getByRole('button')).toHaveText(name)
})

test('a phone that keeps no files for the app leaves them to the page', async ({ page, phone }) => {
  await phone.answers({ files: { missing: true } })
  await openWidgets(page)
  // The wait begins before the click, or a quick download could be missed.
  const saving = page.waitForEvent('download')
  await page.getByRole('button', { name: '下载文件' }).click()
  const file = await saving
  expect(file.suggestedFilename()).toMatch(name)
  expect(await readFile(await file.path(), 'utf8')).toBe('管网竣工图')
  await expect(page.getByText('文件保存成功')).toBeVisible()
})
