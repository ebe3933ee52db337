/*
 * Runs the two map server queries against a test back end, feeding each an answer and then reading
 * back the address that was requested.
 */
import { afterAll, expect, test } from 'vitest'
import { startBackEnd } from '@/net/backEndForTests'
import { Extent, Point } from '../geometry'

const backEnd = await startBackEnd()
afterAll(backEnd.stop)
/**
 * A static import would be evaluated before the back end has started.
 */
const { executeIdentifyTask, executeQueryTask } = await import('./serverTasks')
/**
 * The base lets `URL` parse an address that has no host.
 */
const asked = () => Object.fromEntries(new URL(backEnd.last().url, 'http://x').searchParams)

test('the map server is asked what lies at a place, and what fulfils a condition', async () => {
  const results = [{ layerId: 3, layerName: '窨井', attributes: { usid: 'S1' } }]
  backEnd.answers({ body: { results } })
  const mapExtent = new Extent({ xmin: 0, ymin: 0, xmax: 375, ymax: 812 })
  const place = { geometry: new Point(1, 2), mapExtent, width: 375, height: 812, tolerance: 5 }
  expect(await executeIdentifyTask('/run/MapServer', place)).toEqual(results)
  expect(asked()).toMatchObject({ geometry: '{"x":1,"y":2}', mapExtent: '0,0,375,812', tolerance: '5' })

  backEnd.answers({ body: { features: [] } })
  expect(await executeQueryTask('/run/MapServer/3', { where: "usid='S1'" })).toEqual({ features: [] })
  expect(asked()).toMatchObject({ where: "usid='S1'", f: 'json' })

  // The refusal comes as an ordinary body, whose `error` makes `ask` reject with that message.
  backEnd.answers({ body: { error: { code: 400, message: '条件有误' } } })
  await expect(executeQueryTask('/run/MapServer/3', { where: '?' })).rejects.toMatchObject({ msg: '条件有误' })
})
