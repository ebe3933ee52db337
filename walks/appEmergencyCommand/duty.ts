import { expect, type Page } from '@playwright/test'
import { addTurnOut } from '../../sandbox/services/appEmergencyCommand/crews'
import { emergencySocket, notices } from '../../sandbox/services/appEmergencyCommand/notices'
import { placeNamed } from '../../sandbox/services/appEmergencyCommand/places'
import { startWarning } from '../../sandbox/services/appEmergencyCommand/command'
import { needWarning, type TurnOut } from '../../sandbox/services/appEmergencyCommand/records'
import { button, dialog, radio } from '../support/locators'
import { signIn } from '../support/signIn'

export { button, radio } from '../support/locators'

export const drawn = (page: Page, type: string) => page.locator(`[data-type="${type}"]`)

/** Lets the phone's time pass until something holds: polls come every few seconds. */
export const inTime = (page: Page, holds: () => Promise<unknown>) =>
  expect(async () => {
    await page.clock.fastForward(6000)
    await holds()
  }).toPass()

export const soon = { timeout: 1500 }

/** From the sign-in to the map, listening, with the user's position on it. */
export async function openCommand(page: Page, loginName: string) {
  await signIn(page, loginName)
  await openMap(page)
}

/** The same from the app's home. */
export async function openMap(page: Page) {
  const before = emergencySocket.listeners().length
  await button(page, '应急调度').click()
  await expect.poll(() => emergencySocket.listeners().length).toBeGreaterThan(before)
  await page.clock.fastForward(2000)
  await expect(drawn(page, 'marker_current_position')).toBeAttached()
}

/** A warning that everybody has read already. */
export function inWarning() {
  const earlier = notices.value.length
  startWarning()
  for (const notice of notices.value.slice(earlier)) notice.state = 1
}

/** The notices that still wait for a user. */
export const unhandled = (id: number) =>
  notices.value.filter(({ userId, state }) => userId === id && !state).map(({ type }) => type)

/** A crew that has turned out before the walk begins. */
export const isOut = (userId: number, place?: string, line: Partial<TurnOut> = {}) =>
  addTurnOut({
    startId: needWarning().startId,
    userId,
    pointId: place ? placeNamed(place).oid : 0,
    mainCars: '粤A·D1001',
    ...line,
  })

export async function chooseMainCar(page: Page, plate: string) {
  await button(page, '点击选择').click()
  const drawer = dialog(page, '出勤车辆选择')
  await radio(drawer, plate).click()
  await button(drawer, '确定').click()
}

export async function takePhoto(page: Page) {
  await button(page, '添加照片').click()
  await button(page, '拍照').click()
  await expect(button(page, '查看照片1')).toBeVisible()
}

/** All that a report asks of standing water. */
export async function describeWater(page: Page) {
  await radio(page, '20').click()
  await page.getByPlaceholder('输入积水长度').fill('35')
  await page.getByPlaceholder('输入积水宽度').fill('6')
  await page.getByRole('checkbox', { name: '地势低' }).click()
  await page.getByRole('checkbox', { name: '泵排' }).click()
  await radio(page, '拥堵').click()
  await takePhoto(page)
}

/** Moves the map under the mark, once it reports its moves. */
export async function dragMap(page: Page, right: number, down: number) {
  await expect(page.locator('.ecMap[data-ready=true]')).toBeVisible()
  await page.mouse.move(200, 420)
  await page.mouse.down()
  await page.mouse.move(200 + right, 420 + down, { steps: 4 })
  // A finger that rests before it lets go leaves the map where it is.
  await page.clock.runFor(300)
  await page.mouse.up()
}
