/*
 * Gives the walks of this area their common steps: signing the safety briefing, finding and
 * tapping places on the map, adding photos and moving the phone. Places are given in the map's own
 * metre grid; lookAt brings one into sight, which has to happen before tap can hit it if it lies
 * outside the view.
 */
import { expect, type Locator, type Page } from '@playwright/test'
import { positionAt } from '../../sandbox/services/appPipeInspect'
import type { GridPoint } from '../../src/net/pipeTypes'
import { addPhoto } from '../support/addPhoto'
import { button, dialog, region } from '../support/locators'
import { mapHost, openModule, tapMap } from '../support/mapPage'

export { button, region, said as says } from '../support/locators'

export const photograph = (page: Page, group: string) => addPhoto(page, region(page, group), '从相册里选取')

export async function drawSignature(page: Page, opener: Locator) {
  await opener.click()
  const pad = dialog(page, '电子签名')
  // Hovering puts the pointer in the middle of the pad, where the stroke begins; without it the
  // button would go down elsewhere.
  await pad.getByRole('img', { name: '签名区' }).hover()
  await page.mouse.down()
  // Three steps produce moves in between, so the pad sees a line being drawn and not a single
  // jump.
  await page.mouse.move(260, 300, { steps: 3 })
  await page.mouse.up()
  await button(pad, '提交签名').click()
}

export const mapIsOpen = (page: Page) => expect(button(page, '地图')).toBeEnabled()

/** From the home screen through the safety briefing to the map. */
export async function signOff(page: Page, tile: string) {
  await openModule(page, tile)
  const briefing = dialog(page, '安全交底')
  await drawSignature(page, button(briefing, '签名'))
  await button(briefing, '提交').click()
  await mapIsOpen(page)
}

/**
 * The map's host is looked up anew for each tap, so the helper keeps no reference to a map that
 * has since been replaced.
 */
export const tap = async (page: Page, place: GridPoint) => tapMap(page, place, 1, await mapHost(page))

/** Brings a place into sight by its coordinates. */
export async function lookAt(page: Page, { x, y }: GridPoint) {
  await page.getByPlaceholder('请输入查询内容或坐标').fill(`${x},${y}`)
  await button(page, '查询').click()
}

/** Puts the phone so many metres south of a place. */
export const standAt = (page: Page, { x, y }: GridPoint, metres = 0) =>
  page.evaluate(
    (position) => {
      // Merges into what is stored, so other settings of the phone stay and just the position is
      // replaced. With nothing stored yet it starts from an empty object.
      localStorage.setItem(
        'browserPhone',
        JSON.stringify({ ...JSON.parse(localStorage.getItem('browserPhone') ?? '{}'), position }),
      )
    },
    positionAt({ x, y: y - metres }),
  )
