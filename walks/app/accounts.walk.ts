/*
 * Signs in with one account, leaves text and open sockets behind in many areas, then signs in with
 * another on the same page and looks for what survived. Requests and sockets are recorded from
 * before the first sign-in, and the token in the addresses tells whose they are.
 */
import type { Page, WebSocket } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { readAll } from '../../sandbox/services/appHome/messages'
import { expect, test } from '../support/fixtures'
import { backToSignIn, enter, signIn } from '../support/signIn'
import { goHome, otherTiles, visit } from '../support/tour'

const typed = '上一位的输入'
const fields = (page: Page) => page.locator('input:is([type=search], [type=text], :not([type])):read-write:visible')
const tokenOf = (address: string) => new URL(address).searchParams.get('token')

test('the next account finds no text, socket or poll of the last one in any area', async ({ page, phone }) => {
  test.slow()
  const first = findAccount('chenjing')!
  // With the first account's menus the second can open the same areas, where leftovers would show.
  const second = Object.assign(findAccount('liwei')!, { menus: first.menus })
  for (const account of [first, second]) readAll(account)
  const sockets: WebSocket[] = []
  const addresses: string[] = []
  page.on('websocket', (socket) => sockets.push(socket))
  page.on('request', (request) => addresses.push(request.url()))
  await phone.answers({ position: { answer: 'silent' } })
  await signIn(page, 'chenjing')

  const searched = ['设备列表', '应急调度', '管网运行图']
  for (const tile of new Set([...otherTiles, ...searched])) {
    await visit(page, tile)
    if (searched.includes(tile)) await fields(page).first().fill(typed)
    await goHome(page)
  }
  await page.evaluate((text) => sessionStorage.setItem('handleMap-addWaterPoint-name', text), typed)
  // Copied, because the listener goes on adding the second account's sockets, which may stay open.
  const oldSockets = [...sockets]
  const oldToken = addresses.map(tokenOf).find(Boolean)
  expect(oldToken).toBeTruthy()
  expect(oldSockets).not.toEqual([])

  await backToSignIn(page)
  await enter(page, 'liwei')
  // Polled, since sockets may close a moment later; the addresses make a failure readable.
  await expect.poll(() => oldSockets.filter((socket) => !socket.isClosed()).map((socket) => socket.url())).toEqual([])
  expect(await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]))).not.toContain(typed)

  // Drops what was asked before the change of accounts. The 70 seconds on the page's clock then
  // give a surviving poll time to ask again with the old token.
  addresses.length = 0
  await page.clock.fastForward(70_000)
  for (const tile of searched) {
    await visit(page, tile)
    await expect(fields(page).first()).toHaveValue('')
    await goHome(page)
  }
  expect(addresses.filter((address) => tokenOf(address) === oldToken)).toEqual([])
})
