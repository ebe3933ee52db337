/*
 * Checks that graphics which were moved, zoomed and changed step by step end up looking like the
 * same graphics drawn from scratch. It fills one layer with 2000 of them, drags the map by touch,
 * then hides and restyles a few around a zoom. A first picture is taken, the layer is emptied and
 * filled again with the same objects, and a second picture is compared with the first. The view
 * must stay put between the two.
 */
import type { Page } from '@playwright/test'
import { accounts } from '../../sandbox/accounts'
import { startSession } from '../../sandbox/sessions'
import type {} from '../../scripts/measurements/map'
import { expect, test } from '../support/fixtures'

/** By how much of 255 two pictures differ where they differ most. Soft edges are never quite the same. */
const difference = (page: Page, ...pictures: string[]) =>
  page.evaluate(async (pngs) => {
    // Both pictures must have one size, since the second is read at the positions of the first. A
    // shorter one would give NaN, which fails the comparison at the end.
    const [one, other] = await Promise.all(
      pngs.map(async (png) => {
        const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${png}`)).blob())
        const pen = new OffscreenCanvas(image.width, image.height).getContext('2d')!
        pen.drawImage(image, 0, 0)
        return pen.getImageData(0, 0, image.width, image.height).data
      }),
    )
    // A single channel of a single pixel decides: 200 against 140 gives 60, too much for the limit
    // of 50.
    return one!.reduce((max, value, at) => Math.max(max, Math.abs(value - other![at]!)), 0)
  }, pictures)

test('graphics that were dragged and zoomed along and changed in place look as if painted anew', async ({ page }) => {
  await page.goto(`/sandbox/map/index.html?token=${startSession(accounts.value[0]!)}`)
  await page.waitForFunction(() => window.sampleMap)
  await page.evaluate(() => {
    const { apiInstance, baseView } = window.sampleMap!
    // Hidden before the test's own layer is asked for, which would otherwise be switched off with
    // the rest.
    for (const layer of baseView.map.allLayers.items) layer.visible = false
    const layer = apiInstance.getGraphicsLayer('walked', 0, baseView.map)
    const symbols = [
      { type: 'simple-marker', size: 12, color: '#1565c0' },
      { type: 'simple-line', width: 5, color: [200, 0, 0, 0.5], style: 'dash' },
      { type: 'simple-fill', color: [0, 128, 0, 0.3], outline: { width: 2, color: '#040' } },
      { type: 'text', text: '排水管道', color: '#000', xoffset: 20, yoffset: 14, haloColor: '#fff', haloSize: 2 },
    ] as const
    layer.addMany(
      Array.from({ length: 2000 }, (_, at) => {
        // The fractions scatter the points over a square of 1000 by 1000 without chance, alike in
        // every run. Number 1 lies at 42918.034, 30454.8777.
        const [x, y] = [42300 + ((at * 0.618034) % 1) * 1000, 29700 + ((at * 0.7548777) % 1) * 1000]
        const path = [
          [x, y],
          [x + 20, y + 5],
          [x + 5, y + 25],
        ]
        // Symbols take turns, so the remainder by four tells what a number is: 700, 1000 and 1200
        // are markers, 1301 is a line.
        const symbol = symbols[at % 4]!
        const geometry =
          symbol.type === 'simple-line' ? { paths: path } : symbol.type === 'simple-fill' ? { rings: path } : { x, y }
        return new apiInstance.Graphic({ geometry, symbol })
      }),
    )
  })
  const phone = await page.context().newCDPSession(page)
  const drag = (xDistance: number, yDistance: number) =>
    phone.send('Input.synthesizeScrollGesture', {
      x: 150,
      y: 430,
      xDistance,
      yDistance,
      gestureSourceType: 'touch',
      preventFling: true,
    })
  await drag(-110, -190)
  await drag(60, 240)
  // The map runs on for a while after the finger has left.
  await page.evaluate(async () => {
    const { baseView } = window.sampleMap!
    // Ten frames in a row without a change of centre count as rest; any movement starts the count
    // again.
    for (let still = 0, at = baseView.center; still < 10; at = baseView.center) {
      await new Promise(requestAnimationFrame)
      still = baseView.center.x === at.x && baseView.center.y === at.y ? still + 1 : 0
    }
  })
  await page.evaluate(async () => {
    const { apiInstance, baseView } = window.sampleMap!
    const { items } = apiInstance.getGraphicsLayer('walked', 0, baseView.map).graphics
    for (const at of [700, 1000]) items[at]!.visible = false
    // Not awaited yet, so that the next two changes fall into the flight.
    const arrival = baseView.goTo({ target: baseView.center, zoom: baseView.zoom - 2 })
    // By now, the picture for the end of the flight has been begun.
    await new Promise((later) => setTimeout(later, 150))
    items[1301]!.visible = false
    items[1200]!.symbol = { type: 'simple-marker', size: 40, color: '#f00' }
    await arrival
  })
  // Nothing but the graphics: elsewhere something may still be on its way.
  const style = '* { visibility: hidden !important } .graphicsSheet > canvas { visibility: visible !important }'
  const picture = async () => {
    await page.evaluate(() => new Promise((painted) => setTimeout(() => requestAnimationFrame(painted), 300)))
    return (await page.screenshot({ style })).toString('base64')
  }
  const moved = await picture()
  await page.evaluate(() => {
    const layer = window.sampleMap!.apiInstance.getGraphicsLayer('walked', 0, window.sampleMap!.baseView.map)
    // A list of its own, which outlives removeAll and keeps the order, and with it what lies on
    // top.
    const graphics = [...layer.graphics.items]
    layer.removeAll()
    layer.addMany(graphics)
  })
  expect(await difference(page, moved, await picture())).toBeLessThan(50)
})
