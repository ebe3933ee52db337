/*
 * Measures two things for a patrol: the first complete picture after the signed briefing, and the
 * frame rate while the map is dragged. For the second, an area of the sandbox is filled up to 200
 * key points, a patrol is started, and the map follows the position during the drag.
 */
import { patrolAreas } from '../../sandbox/services/appPipeInspect/patrolAreas'
import { button, drawSignature, says, standAt } from '../../walks/appPipeInspect/inspection'
import { dialog } from '../../walks/support/locators'
import { openModule, tool } from '../../walks/support/mapPage'
import { atLeast, atMost, slowDown, type Measurement } from '../bench'
import { firstPicture } from '../mapPictures'
import { dragging } from './map'

export default (async (bench) => {
  const page = await bench.signedIn('xunchabanzhang')
  await openModule(page, '管网巡查')
  const briefing = dialog(page, '安全交底')
  await drawSignature(page, button(briefing, '签名'))
  atMost('Patrol: first complete picture', await firstPicture(page, () => button(briefing, '提交').click()), 2000)

  // Dragging is judged by the processor time that it takes at full speed.
  await slowDown(page, 1)
  const keyPoints = patrolAreas[0]!.lstPatrolAreaKeyNode
  const { length } = keyPoints
  for (let at = length; at < 200; at++) {
    // Rows of 20: point 110 lies in column 10 of row 5, at x 42670 + 10 * 23 = 42900 and y 30110 +
    // 5 * 30 = 30260, which is where the user stands later.
    const place = { x: 42670 + (at % 20) * 23, y: 30110 + Math.floor(at / 20) * 30 }
    keyPoints.push({ ...place, id: 1000 + at, name: `节点${at}`, address: '' })
  }
  await tool(page, '巡视任务').click()
  await page.getByRole('button', { name: /泰城路巡视区/ }).click()
  await button(page, '开始巡视').click()
  await page.getByRole('radio', { name: '人巡' }).click()
  await page.getByPlaceholder('请输入出勤人数').fill('2')
  await button(page, '确认').click()
  await says(page, '已打卡 0/200')
  await standAt(page, { x: 42900, y: 30260 })
  await button(page, '定位').click()
  await page.getByRole('button', { name: '定位', pressed: true }).waitFor()
  const frames = await dragging(page, await page.context().newCDPSession(page))
  // The points were pushed into the sandbox's own array, so cutting it to its old length takes
  // them out again.
  keyPoints.length = length
  atLeast('Patrol: frames a second with 200 key points, following', frames, 50)
}) satisfies Measurement
