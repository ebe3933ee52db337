/*
 * Measures two tasks on the map of the pipe network: the new picture after a pipe is deleted, and
 * the picking of all pipes in a drawn box. Each has a signed-in page of its own and waits for the
 * map before it taps, since the taps are given in map coordinates.
 */
import { button, card, tapAt } from '../../walks/facility/steps'
import { answer } from '../../walks/support/locators'
import { openModule, tapMap, tool } from '../../walks/support/mapPage'
import { atMost, timeUntil, type Measurement } from '../bench'
import { nextPicture } from '../mapPictures'

export default (async ({ signedIn }) => {
  const editor = await signedIn('guanwangyuan')
  await openModule(editor, '管网运行图')
  await editor.waitForFunction(() => window.mapStore?.map)
  await tool(editor, '修改').click()
  await tapAt(editor, { x: 42895, y: 30184 })
  await button(card(editor, 'ZY-s7'), '删除').click()
  const shown = await nextPicture(editor, 'run', () => answer(editor, '确认删除', '确定'), /editLineAttribute/)
  atMost('New picture of the network after the answer to an edit', shown, 500)
  await editor.close()

  const page = await signedIn('guanwangyuan')
  await openModule(page, '管网接收')
  await page.waitForFunction(() => window.mapStore?.map)
  await tool(page, '接收').click()
  await tool(page, '框选').click()
  // The middle of the box is at 42975, 30080, so this view has its corners on all sides.
  await page.evaluate(() => window.mapStore.map!.baseView.centerOn({ x: 43000, y: 30050 }, 7))
  // Around two quarters and the street between them.
  await tapMap(page, { x: 42050, y: 30560 })
  await tapMap(page, { x: 43900, y: 30560 })
  await tapMap(page, { x: 43900, y: 29600 })
  // Only the last corner belongs to the timed action; the three before it prepare the box.
  const close = () => tapMap(page, { x: 42050, y: 29600 }, 2)
  const picked = await timeUntil(page, { shown: 'h2', text: '条）', answer: 'ReceptionByWkt' }, close)
  const count = /\d+/.exec(await page.getByRole('heading', { name: '已选中管线' }).innerText())
  atMost(`${count} pipes of a box picked, drawn and summed`, picked, 300)
}) satisfies Measurement
