/*
 * Times three moments in the form of a new supervision record for a unit with 30 wells: its first
 * screen, a switch and a keystroke. Each timing ends when an expected label is shown.
 */
import { connections } from '../../sandbox/city/units'
import { button, form, input, openUnit, region, showList, toggle } from '../../walks/regulatoryLedger/steps'
import { atMost, timeUntil, type Measurement } from '../bench'

export default (async ({ signedIn }) => {
  // With its own two, the unit has 30 wells.
  for (let at = 101; at <= 114; at++) {
    // 14 numbers with two letters each give 28 wells, which with the two there make 30.
    for (const letter of 'SR') connections.value.push({ unit: 'YC-unit1', well: `YC-${letter}${at}`, cancelled: false })
  }
  const page = await signedIn('jianguanyuan')
  await showList(page)
  await openUnit(page, '员村花园')
  await region(page, '排水户情况').waitFor()

  const add = () => button(page, '新增监管信息').click()
  const opened = await timeUntil(page, { shown: '.fullPage label', answer: 'getUnitWellRlt' }, add)
  atMost('First screen of a record with 30 wells, after its answers', opened, 500)
  await button(form(page), '点击签名').waitFor()

  const well = region(form(page), '污水检测井8')
  const flip = () => toggle(well, '颜色气味是否异常').click()
  atMost('A switch in it', await timeUntil(page, { shown: '.wellBox label', text: '位置描述' }, flip), 100)

  const type = () => input(well, '氨氮浓度（mg/L）').press('3')
  atMost('A keystroke in it', await timeUntil(page, { shown: '.wellBox label', text: '发现错混接' }, type), 100)
}) satisfies Measurement
