/*
 * Checks what the two map apps are handed, and that an obstacle leads to one message and no link.
 * `goThere` sets up the phone, loads the helper anew and reads the first recorded plug-in call,
 * whose arguments are the address and the target window. Alerts are caught by a replaced dialog
 * function.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { setAnswers, type AnswersChange } from '@/plugins/browser/answers'
import { readRecorded } from '@/plugins/browser/recorded'

/**
 * Vitest moves `vi.mock` above the imports, so an ordinary constant might not be set yet when the
 * factory runs.
 */
const alerts = vi.hoisted(() => [] as string[])
vi.mock('@/shell/dialogs', async (original) => ({
  ...(await original<object>()),
  alert: async ({ message }: { message: string }) => void alerts.push(message),
}))

beforeEach(() => {
  localStorage.clear()
  // Emptied in place, because the replaced `alert` keeps pushing to this same array.
  alerts.length = 0
})

/** In WGS-84. */
const place: [number, number] = [113.315, 23.12]

async function goThere(to: 'toAmapGuaid' | 'toBaiduGuaid', phone: AnswersChange, destination?: [number, number]) {
  setAnswers(phone)
  // The app asks once what kind of phone it runs on.
  vi.resetModules()
  const { navigationHelper } = await import('./navigationHelper')
  const taken = await navigationHelper[to](destination, '甲&乙 #1')
  const [opened] = readRecorded()
  return { taken, address: opened?.args[0] as string | undefined, target: opened?.args[1] }
}

it.each([
  {
    to: 'toAmapGuaid',
    platform: 'Android',
    scheme: 'androidamap:',
    at: ['lat', 'lon'],
    name: 'poiname',
    lies: [23.1174, 113.3204],
  },
  {
    to: 'toAmapGuaid',
    platform: 'iOS',
    scheme: 'iosamap:',
    at: ['lat', 'lon'],
    name: 'poiname',
    lies: [23.1174, 113.3204],
  },
  {
    to: 'toBaiduGuaid',
    platform: 'Android',
    scheme: 'baidumap:',
    at: ['location'],
    name: 'content',
    lies: [23.1236, 113.3269],
  },
  {
    to: 'toBaiduGuaid',
    platform: 'iOS',
    scheme: 'baidumap:',
    at: ['location'],
    name: 'content',
    lies: [23.1236, 113.3269],
  },
] as const)('$to on $platform gets the place in its own coordinates, and the name whole', async (app) => {
  const { taken, address, target } = await goThere(app.to, { device: { platform: app.platform } }, place)
  expect([taken, target]).toEqual([true, '_system'])
  const { protocol, searchParams } = new URL(address!)
  expect(protocol).toBe(app.scheme)
  expect(searchParams.get(app.name)).toBe('甲&乙 #1')
  // Only `&`, `#` and `%` are escaped, so the space stays as it is. Parsing the address, as above,
  // gives back the whole name.
  expect(address).toContain('甲%26乙 %231')
  // One app takes `lat` and `lon` as two fields, the other one `location` with a comma. Splitting
  // and flattening gives latitude, then longitude, for both.
  const there = app.at.flatMap((name) => searchParams.get(name)!.split(',')).map(Number)
  // Three digits allow 0.0005 degrees. The systems differ by at least 0.0026 here (latitude 23.12
  // against 23.1174), so a place left in the wrong one fails.
  expect(there).toEqual(app.lies.map((degrees) => expect.closeTo(degrees, 3)))
})

it.each([
  { why: '请先安装高德地图', to: 'toAmapGuaid', phone: { otherApps: { 高德地图: false } }, destination: place },
  { why: '请先安装百度地图', to: 'toBaiduGuaid', phone: { otherApps: { 百度地图: false } }, destination: place },
  { why: '坐标错误', to: 'toAmapGuaid', phone: {}, destination: undefined },
  { why: '坐标错误', to: 'toBaiduGuaid', phone: {}, destination: [Number.NaN, 23] as [number, number] },
  { why: '应用版本过旧', to: 'toBaiduGuaid', phone: { otherApps: { missing: true } }, destination: place },
] as const)('says "$why" and opens nothing', async ({ why, to, phone, destination }) => {
  // `toEqual` passes over undefined members, so this also proves that no address and no target
  // were recorded.
  expect(await goThere(to, phone, destination)).toEqual({ taken: false })
  expect(alerts).toEqual([expect.stringContaining(why)])
})
