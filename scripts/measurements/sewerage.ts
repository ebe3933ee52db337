import { button } from '../../walks/facility/steps'
import { field, openHousehold } from '../../walks/sewerage/steps'
import { answer } from '../../walks/support/locators'
import { openModule, tool } from '../../walks/support/mapPage'
import { openScreen } from '../../walks/support/openScreen'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  const inspector = await signedIn('huxuncha')
  const question = '是否跳转到当前位置'
  await inspector.addLocatorHandler(inspector.getByText(question), () => answer(inspector, question, '取消'))
  await openModule(inspector, '排水管理')
  await button(inspector, '隐藏').click()
  await tool(inspector, '户').click()
  await openHousehold(inspector, '甲单元1号')
  await button(inspector, '编辑').click()
  const keystroke = await field(inspector, '排水户名称').evaluate(async (input: HTMLInputElement) => {
    const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
    await painted()
    const begun = performance.now()
    input.value += '店'
    input.dispatchEvent(new Event('input', { bubbles: true }))
    await painted()
    return performance.now() - begun
  })
  atMost('Keystroke in the form of a household', keystroke, 100)
  await inspector.close()

  const page = await signedIn('chenjing')
  for (const [path, call, text] of [
    ['/superviseAuditStat', 'statRegulationAudit', '片长已提交审核'],
    ['/hookSuperviseStat', 'statUnitRegulatory', '未进行雨污分流'],
    ['/appDraingeUnitAnalyze', 'getApplyUnitStatList', '申请备案'],
  ] as const) {
    atMost(
      `${path} after its answer`,
      await timeUntil(page, { shown: 'th', text, answer: call }, () => openScreen(page, path)),
      300,
    )
  }
}) satisfies Measurement
