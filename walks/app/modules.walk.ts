/*
 * Visits the map modules one after another and checks that each shows its records and leaves
 * nothing behind. `beginTour` opens the plainest module, starts counting listeners and intervals,
 * and takes a first reading of map and screen. The function it returns opens a module, does some
 * work there, jumps away in the middle, goes back to the plain module and expects the same
 * reading. Two tests feed it with work from lists and tools; the last one checks the way from a
 * problem to the map and back.
 */
import type { Page } from '@playwright/test'
import type { App } from 'vue'
import { households } from '../../sandbox/city/households'
import type { GraphicsLayer, Handle } from '../../src/map/contract'
import type { GridPoint } from '../../src/net/pipeTypes'
import { expect, test } from '../support/fixtures'
import { button, press, said } from '../support/locators'
import { leadsToMap, mapPage, placeInView, tapMap, tool } from '../support/mapPage'
import { openScreen } from '../support/openScreen'
import { moveMapTo } from '../support/reviewSteps'
import { signIn } from '../support/signIn'
import { goHome, mapModules, visit } from '../support/tour'

test.beforeEach(({ page }) => signIn(page, 'chenjing'))

/** Keeps count of the listeners on the map and of the intervals that begin from now on and have not ended. */
const watchHoldings = (page: Page) =>
  page.evaluateHandle(() => {
    // Keyed by the handle or the interval's number. The text is what a failed comparison prints,
    // such as "every 5000 ms" for an interval that nobody ended.
    const held = new Map<unknown, string>()
    const view = window.mapStore.map!.baseView as unknown as Record<string, (...given: unknown[]) => Handle>
    for (const member of ['on', 'watch', 'giveTapsTo']) {
      // Bound, because the method is called below without its view.
      const listen = view[member]!.bind(view)
      view[member] = (...given) => {
        const handle = listen(...given)
        held.set(handle, `${member} ${String(given[0])}`)
        // Forgets the listener and then really removes it; the caller gets this handle in place of
        // the view's own.
        return { remove: () => (held.delete(handle), handle.remove()) }
      }
    }
    // The originals are kept first, since the replacements would otherwise call themselves.
    const { setInterval: begin, clearInterval: end } = window
    Object.assign(window, {
      setInterval(work: () => void, every: number, ...given: unknown[]) {
        const id = begin(work, every, ...given)
        held.set(id, `every ${every} ms`)
        return id
      },
      // An interval from before the count is not in the map, but it is still ended.
      clearInterval: (id: number) => (held.delete(id), end(id)),
    })
    // The map stays in the page and is read again through its handle, so the page must not be
    // reloaded during a tour.
    return held
  })

/** Leaves as a tapped message does: nothing that is open gets a step back to tidy up. */
const jumpHome = (page: Page) =>
  page.evaluate(async () => {
    // Takes the router from the mounted app, because a tap on the screen could give open panels
    // the chance to close properly.
    const { __vue_app__: app } = document.querySelector('#app') as unknown as { __vue_app__: App }
    await app.config.globalProperties.$router.push('/appHome')
  })

const records = (page: Page) => page.locator('.recordCard:visible')

/** Opens the first record of a list. Where that alone does not show it on the map, `way` names the button that does. */
async function showFirstRecord(page: Page, way?: string, hasText = '') {
  // The empty default lets every record through.
  const record = records(page).filter({ hasText }).first()
  await record.waitFor()
  // Both presses belong to the one action that has to end on the map.
  await leadsToMap(page, async () => {
    await record.getByRole('button').first().click()
    if (way) await page.getByRole('button', { name: way }).last().click()
  })
}

/** A defect has a place only once it is linked to pipes. */
const showLinkedDefect = (page: Page) => showFirstRecord(page, undefined, '已关联')

/** The module with the fewest things of its own, which is compared with itself after each visit to another. */
const plain = '管网运行图'

/** Opens the map. Answers a visit: it does some work in a module, leaves in the middle of it, and sees what is left. */
async function beginTour(page: Page) {
  await visit(page, plain)
  await page.getByText('是否跳转到当前位置').waitFor({ timeout: 45_000 })
  // Declines the jump to the user's position, so that the tour starts without it.
  await press(page, '取消')
  const map = await mapPage(page)
  const holdings = await watchHoldings(page)

  // Reads everything a module could leave behind. A layer counts when it is visible and its
  // `graphics` are not empty; one without `graphics` counts too, since `undefined !== 0`. The ids
  // are sorted, so a changed order of layers is no difference.
  const findings = async () => ({
    ...(await map.evaluate(({ baseMap, baseView, mapTitle, mode, coveredHeight, isPsClick, isPlacing }) => ({
      mapTitle,
      mode,
      coveredHeight,
      isPsClick,
      crossHair: isPlacing(),
      onTheMap: baseView.container.innerText,
      layers: baseMap.allLayers.items
        .filter((layer) => layer.visible && (layer as Partial<GraphicsLayer>).graphics?.length !== 0)
        .map(({ id }) => id)
        .sort(),
    }))),
    held: await holdings.evaluate((held) => [...held.values()]),
    panels: await page.getByRole('region').or(page.getByRole('dialog')).count(),
    found: await page.getByRole('button', { name: /甲单元/ }).count(),
    tools: await page.getByRole('toolbar').getByRole('button').count(),
  })
  // The mark of the user's position goes with the first tool.
  await map.evaluate(({ reset }) => reset())
  // Taken after the reset, or the position's mark would be missing from each later reading.
  const atFirst = await findings()

  async function open(module: string) {
    await jumpHome(page)
    await expect(page.getByRole('navigation', { name: '功能' })).toBeVisible()
    // The jump can end on a home screen without 专题工作 in sight; `goHome` then does the rest.
    if (!(await button(page, '专题工作').isVisible())) await goHome(page)
    // Listens before the visit, since the event could otherwise pass unheard. The promise is
    // wrapped in an object because `evaluateHandle` would wait for a bare one, and the visit would
    // never begin.
    const opened = await page.evaluateHandle(() => ({
      isOpen: new Promise((done) => window.eventHelper.on('changeModule', done)),
    }))
    await visit(page, module)
    // `void` keeps the event's value in the page, so it need not be serialised.
    await opened.evaluate(async ({ isOpen }) => void (await isOpen))
    await expect(page.locator('#loadingMask')).toBeHidden()
  }

  return (module: string, work?: Work, name = module) =>
    test.step(name, async () => {
      await open(module)
      await work?.(page)
      // Back to the module of the first reading, as only there the two can be compared.
      await open(plain)
      // Polled, because layers and panels may take a moment to go.
      await expect.poll(findings, { message: `after ${name}` }).toEqual(atFirst)
    })
}

type Work = (page: Page) => Promise<unknown>

/**
 * A module without an entry is merely opened and left again.
 */
const firstWork: Record<string, Work> = {
  async 监测检测(page) {
    const station = page.getByRole('list', { name: '测站' }).getByRole('listitem').filter({ hasText: '滨江1号井' })
    await leadsToMap(page, () => station.getByRole('button').click())
    await expect(button(page, /^滨江1号井 原设备名/)).toBeInViewport({ ratio: 1 })
  },
  排水管理: showFirstRecord,
  清疏管理: (page) => showFirstRecord(page, '定位'),
  洗管洗井: (page) => showFirstRecord(page, '地图显示'),
  地陷风险: (page) => showFirstRecord(page, '地图显示'),
  async 井盖维修(page) {
    await press(page, '已派工单')
    await page.getByRole('tab', { name: '全部' }).click()
    await page.getByRole('article').first().click()
    await leadsToMap(page, () => page.locator('.wellPlace .address').click())
  },
  问题点复核: showFirstRecord,
  工地监管: showFirstRecord,
  排水咨询: showFirstRecord,
  排口问题管理: showFirstRecord,
  async 结构性缺陷(page) {
    // The tool comes first, as the linked defect is looked for in what it opens.
    await tool(page, '交办').click()
    await showLinkedDefect(page)
  },
}

test('each module shows its records on the map, and leaves nothing to the next', async ({ page }) => {
  test.slow()
  const leavesNothing = await beginTour(page)
  for (const module of mapModules.filter((text) => text !== plain)) await leavesNothing(module, firstWork[module])
})

test('the other lists lead to the map too, and a tool that is left at work leaves nothing', async ({ page }) => {
  test.slow()
  const leavesNothing = await beginTour(page)
  // The name picks the tool and also titles the step, which tells several visits to one module
  // apart.
  const withTool = (module: string, name: string, work: () => Promise<unknown>) =>
    leavesNothing(module, () => tool(page, name).last().click().then(work), name)
  // A point in the map's own coordinates that several steps tap, expecting pipes there.
  const sewer = { x: 42745, y: 30184 }

  await withTool('排水管理', '监管', () => showFirstRecord(page))
  // Twice, since the households give up their taps with the module.
  for (const household of households.value.slice(8, 10)) {
    await withTool('排水管理', '户', async () => {
      await showFirstRecord(page)
      await moveMapTo(page, household, 15)
      // The layer fills after the map has moved; a tap before that would miss the household.
      await expect.poll(() => signsAt(page, household)).toContain('pshAggregationLayer')
      await tapMap(page, household)
      await expect(page.getByRole('region', { name: household.name })).toBeVisible()
    })
  }
  await leavesNothing('井盖维修', async () => {
    await press(page, '井盖维修地图查看')
    await said(page, '请在地图上选择问题设施')
  })
  await withTool('结构性缺陷', '巡检', () => showLinkedDefect(page))
  await withTool(plain, '工单', async () => {
    await page
      .getByRole('button', { name: /，查看/ })
      .first()
      .click()
    await leadsToMap(page, () => press(page, '地图定位'))
  })
  await withTool('监测检测', '关注', () =>
    leadsToMap(page, () => page.getByRole('table', { name: '关注点列表' }).getByRole('cell').first().click()),
  )
  await withTool('工地监管', '追溯', async () => {
    await moveMapTo(page, sewer)
    await tapMap(page, sewer)
    const way = page.getByRole('button', { name: /长度：/ }).first()
    await way.waitFor()
    await leadsToMap(page, () => way.click())
  })
  await withTool('排水咨询', '修改', async () => {
    await moveMapTo(page, sewer)
    await tapMap(page, sewer)
    await expect(button(page, '详情').first()).toBeVisible()
  })
  // The panel is left open on purpose: closing it is up to the change of module.
  await withTool('排口问题管理', '新增', () => expect(page.locator('.dock').getByRole('region')).toBeVisible())
  await withTool('排口问题管理', '删除', () => expect(page.locator('.dock').getByRole('region')).toBeVisible())
  await withTool('地陷风险', '笔记', () => press(page, '下一步'))
  await withTool('洗管洗井', '核查', () => said(page, '缓冲半径'))
  await withTool('管网接收', '接收', () => tool(page, '框选').click())
  await withTool('管网标准库', '地图', () => said(page, '业务图层'))
  // The results of this search are what `found` in the reading counts, so any that stay would
  // show.
  await leavesNothing('管网标准库', async () => {
    await page.getByPlaceholder('请输入查询内容或坐标').fill('甲单元')
    await page.getByPlaceholder('请输入查询内容或坐标').press('Enter')
    await expect(page.getByRole('button', { name: /甲单元/ }).first()).toBeVisible()
  })
})

/** The layers that have a graphic at a place. */
const signsAt = (page: Page, place: GridPoint) =>
  page.evaluate(async ({ x, y }) => {
    const { baseView } = window.mapStore.map!
    // The hit test works in screen coordinates, so the place is converted first.
    const { results } = await baseView.hitTest(baseView.toScreen({ x, y }))
    return results.map(({ graphic }) => graphic.layer?.id)
  }, place)

test('a problem of the network is shown on the map, and the way back leads to its list', async ({ page }) => {
  await openScreen(page, '/appProblemGW')
  const locate = page.getByRole('button', { name: '定位', exact: true })
  await locate.first().click()
  await expect.poll(() => placeInView(page), { timeout: 45_000 }).toBeDefined()
  const map = await mapPage(page)
  const isInSight = () =>
    map.evaluate(({ handedOver, baseView }) => {
      // The first two numbers of the text are a point: "POINT(42745 30184)" gives x 42745 and y
      // 30184. Of a longer shape only the first corner is checked.
      const [x, y] = handedOver!.wkt!.match(/[\d.]+/g)!.map(Number)
      const spot = baseView.toScreen({ x: x!, y: y! })
      // Being within the window is not enough; the spot has to lie in the part of the map that
      // nothing covers.
      const { left, top, right, bottom } = baseView.uncovered()
      return spot.x > left && spot.x < right && spot.y > top && spot.y < bottom
    })
  // Polled, since the map may still be moving when the place is handed over.
  await expect.poll(isInSight).toBe(true)
  await page.goBack()
  await expect(page.getByRole('heading', { name: '管网问题' })).toBeVisible()
})
