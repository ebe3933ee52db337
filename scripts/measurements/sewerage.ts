/*
 * Times a keystroke in the form of a household, then for another account three statistics pages
 * from their answers to their last charts. The keystroke is timed inside the page, so the way
 * between the test and the browser does not count.
 */
import { button } from '../../walks/facility/steps'
import { field, openHousehold } from '../../walks/sewerage/steps'
import { answer } from '../../walks/support/locators'
import { openModule, tool } from '../../walks/support/mapPage'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  const inspector = await signedIn('huxuncha')
  const question = '是否跳转到当前位置'
  // Set before the map opens, because the question may come up at more than one step; the handler
  // answers it when it would stand in the way of an action.
  await inspector.addLocatorHandler(inspector.getByText(question), () => answer(inspector, question, '取消'))
  await openModule(inspector, '排水管理')
  await button(inspector, '隐藏').click()
  await tool(inspector, '户').click()
  await openHousehold(inspector, '甲单元1号')
  await button(inspector, '编辑').click()
  const keystroke = await field(inspector, '排水户名称').evaluate(async (input: HTMLInputElement) => {
    if (!input.checkVisibility()) throw new Error('The form is not on the screen')
    // A frame callback runs before the painting, and the timeout set in it after that.
    const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
    await painted()
    const begun = performance.now()
    // Setting `value` by script fires no event, so the form learns of it only through the one sent
    // next.
    input.value += '店'
    input.dispatchEvent(new Event('input', { bubbles: true }))
    await painted()
    return performance.now() - begun
  })
  atMost('Keystroke in the form of a household', keystroke, 100)
  await inspector.close()

  const page = await signedIn('chenjing')
  await button(page, '报表中心').click()
  for (const [report, call, lastChart] of [
    ['监管审核统计', 'statRegulationAudit', '单元监管率'],
    ['挂接监管统计', 'statUnitRegulatory', '各区域监管率'],
    ['排水单元备案统计', 'getApplyUnitStatList', '备案失败原因统计'],
  ] as const) {
    // Wants a table cell as well as the chart, so neither alone ends the timing.
    const drawn = { shown: `#app:has(td) figure[aria-label=${lastChart}] svg`, answer: call }
    atMost(
      `Statistics after their answer: ${report}`,
      await timeUntil(page, drawn, () => button(page, report).click()),
      300,
    )
    await page.goBack()
  }
}) satisfies Measurement
