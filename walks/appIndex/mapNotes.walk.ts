/*
 * Follows a map note from the first tap to its deletion, with failures and slow answers in
 * between. What the user sees is checked on the page, what is stored is read from `mapNotes` and
 * `uploads`, and what the map shows is read from the last picture it was sent. The steps of the
 * long walk build on each other: the note saved in one is changed in the next and deleted in the
 * last. The shorter walks cover lost answers, double taps and a small screen.
 */
import type { Locator, Page } from '@playwright/test'
import { mapNotes } from '../../sandbox/mapServer/notes'
import { uploads } from '../../sandbox/services/common/files'
import { orderTrouble, troubles } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { openModule, tapMap, tool } from '../support/mapPage'
import { resultUnknown } from '../support/resultUnknown'
import { moveMapTo } from '../support/reviewSteps'
import { signIn } from '../support/signIn'

test.beforeEach(({ phone }) => phone.answers({ position: { answer: 'silent' } }))

/** The first map takes its time on a busy machine. */
const patiently = { timeout: 20_000 }
const uploadPath = '/vrek/uploadFile/batchUploadFile'

/** What the map server has drawn for the phone last. */
function watchPicture(page: Page) {
  // Lives as long as the page's listener, and each export replaces it.
  let picture = ''
  page.on('response', async (response) => {
    // A body may no longer be readable, for instance after the page has moved on. The picture
    // before it is kept then.
    if (response.url().includes('chart_remark/MapServer/export')) picture = await response.text().catch(() => picture)
  })
  // Hands out a function rather than the text, so that `expect.poll` sees pictures that arrive
  // later.
  return () => picture
}

test('a note with photos, one of which fails at first, is changed and deleted', async ({ page }) => {
  test.slow()
  // Has to listen before the map opens, or the first picture is missed.
  const picture = watchPicture(page)
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await expect(tool(page, '笔记')).toBeEnabled(patiently)
  await tool(page, '笔记').click()
  await expect(page.getByRole('region', { name: '请定位问题点 (42795.00,30184.00)' })).toBeVisible()
  await expect.poll(picture).toContain('井盖跳动')
  const adding = page.getByRole('dialog', { name: '新增标注' })
  const address = adding.getByLabel('问题地址')

  await test.step('the address comes by itself, but not over what the user has typed', async () => {
    await expect(page.getByRole('status').filter({ hasText: '天河区' })).toBeVisible()
    // Holds up the conversion of the coordinates, and with it the address, long enough for the
    // user to type first.
    orderTrouble({ path: '/vrek/coordTrans/selfToWgs84', calls: 1, delay: 1000 })
    // Waiting starts before the click, because an answer that came earlier would not be noticed.
    const found = page.waitForResponse(/regeocode/)
    await page.getByRole('button', { name: '下一步' }).click()
    await address.fill('东门口')
    // The found address must have arrived in full before the next line can show that it did not
    // replace the typed one.
    await (await found).finished()
    await expect(address).toHaveValue('东门口')
    // Choosing the place again gives up the typed address, so the found one may fill the field
    // this time.
    await adding.getByRole('button', { name: '重选' }).click()
    await page.getByRole('button', { name: '下一步' }).click()
    await expect(address).toHaveValue(/^天河区.*路/)
  })

  await adding.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择至少一个问题类型或在【其他】栏目填写')).toBeVisible()
  await adding.getByText('雨水口', { exact: true }).click()
  await adding.getByText('积水', { exact: true }).click()
  await adding.getByLabel('其他：').fill('井盖')
  // Enter ends the line, not the form: the photos are still to come.
  await address.press('Enter')
  const photos = adding.getByRole('region', { name: '上报图片' })
  for (let photo = 0; photo < 3; photo++) await addPhoto(page, photos, '从相册里选取')

  await test.step('the note is there once, and so is each photo', async () => {
    // The server refuses one upload with a message. Of three photos two are stored, and the second
    // submit has to send just the third.
    orderTrouble({ path: uploadPath, calls: 1, msg: '磁盘已满' })
    await adding.getByRole('button', { name: '提交' }).click()
    await expect(adding.getByText('标注已保存，还有1张照片没有上传')).toBeVisible()
    expect(uploads()).toHaveLength(2)
    await adding.getByRole('button', { name: '提交' }).click()
    await expect(page.getByText('增加标注成功！')).toBeVisible()
    await expect(adding).toBeHidden()
    // Three notes from the start and one new one, although the form was submitted twice after it
    // was complete.
    expect(mapNotes.value).toHaveLength(4)
    // The new note is the last in the list. The cast tells the compiler that the slice is not
    // empty.
    const [{ spotNo }] = mapNotes.value.slice(-1) as [(typeof mapNotes.value)[number]]
    expect(uploads()).toHaveLength(3)
    // The photos hang on the note by its `spotNo`, the one sent later included.
    for (const file of uploads()) expect(file).toMatchObject({ bizId: spotNo, bizType: 'chartMark' })
    // The text on the map joins the ticked issue and the typed one with a semicolon.
    await expect.poll(picture, patiently).toContain('积水;井盖')
  })

  // Read once from the stored note, and used to tap it in both steps below. That works because a
  // change leaves the note where it is.
  const { x, y } = mapNotes.value.at(-1)!
  const changing = page.getByRole('dialog', { name: '修改标注' })

  await test.step('it comes back as it was filled in, and keeps its place when it is changed', async () => {
    await tool(page, '笔记').click()
    await page.getByRole('toolbar', { name: '工具选项' }).getByRole('button', { name: '修改' }).click()
    await tapMap(page, { x, y })
    await expect(changing.getByRole('checkbox', { name: '积水' })).toBeChecked()
    // One box for the ticked issue: the typed text comes back in its own field and must not tick
    // anything.
    await expect(changing.getByRole('checkbox', { checked: true })).toHaveCount(1)
    await expect(changing.getByLabel('其他：')).toHaveValue('井盖')
    await expect(changing.getByRole('region', { name: '已上传图片' }).getByRole('button')).toHaveCount(3)
    await changing.getByText('紧急', { exact: true }).click()
    await changing.getByRole('button', { name: '修改' }).click()
    await expect(page.getByText('修改成功！')).toBeVisible()
    // `mark` holds both issues, while `problem` holds just what was typed under the other field.
    expect(mapNotes.value.at(-1)).toMatchObject({ x, y, spot: '紧急', mark: '积水;井盖', problem: '井盖' })
  })

  await test.step('who keeps the finger on a photo deletes it; then the note goes', async () => {
    await tool(page, '笔记').click()
    await page.getByRole('toolbar', { name: '工具选项' }).getByRole('button', { name: '修改' }).click()
    await tapMap(page, { x, y })
    const photo = changing.getByRole('region', { name: '已上传图片' }).getByRole('button').first()
    // A long press is made by hand: the pointer is put on the photo, pressed, and released only
    // when the question has appeared. An earlier release would be a plain tap.
    await photo.hover()
    await page.mouse.down()
    const question = page.getByRole('alertdialog', { name: '删除提示' })
    await expect(question).toBeVisible()
    await page.mouse.up()
    await question.getByRole('button', { name: '确定删除' }).click()
    // The photo goes after the click returns, so the count is polled: three less one.
    await expect.poll(() => uploads().length).toBe(2)
    await changing.getByRole('button', { name: '删除', exact: true }).click()
    await expect(page.getByText('删除标注成功！')).toBeVisible()
    expect(mapNotes.value).toHaveLength(3)
    // Deleting the note takes the two remaining photos with it.
    expect(uploads()).toHaveLength(0)
    await expect.poll(picture, patiently).not.toContain('积水;井盖')
  })
})

test('what was done to a note unseen does not keep its user from deleting it', async ({ page }) => {
  const note = mapNotes.value[0]!
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await expect(tool(page, '笔记')).toBeEnabled(patiently)
  await tool(page, '笔记').click()
  await page.getByRole('toolbar', { name: '工具选项' }).getByRole('button', { name: '修改' }).click()
  // The tap can only hit the note if it is in view, and the map may open elsewhere.
  await moveMapTo(page, note)
  await tapMap(page, note)
  const changing = page.getByRole('dialog', { name: '修改标注' })
  await changing.getByLabel('问题地址').fill('东门口')
  for (const [name, path] of [
    ['修改', '/vrek/pipe2Update/editMarkInChart'],
    ['删除', '/vrek/pipe2Update/deleteMarkInChart'],
  ] as const) {
    const silent = { path: '/vrek/pipe2Update/queryMarkInChart', calls: 100, status: 504 }
    // The lookup starts to fail only when the change itself is on its way, so that lookups needed
    // before it still work. With `times: 1` a repeat of the request passes without ordering new
    // trouble.
    await page.route(`**${path}*`, (route) => (orderTrouble(silent), route.continue()), { times: 1 })
    orderTrouble({ path, calls: 1, lost: true })
    await changing.getByRole('button', { name, exact: true }).click()
    await resultUnknown(page)
    // Clears the rest of the 100 calls, so the next round and the final press find a server that
    // answers.
    troubles.value = []
  }
  // The answer to the first deletion was lost. Pressing again must end in success even if the note
  // is already gone.
  await changing.getByRole('button', { name: '删除', exact: true }).click()
  await expect(page.getByText('删除标注成功！')).toBeVisible()
  expect(mapNotes.value).not.toContain(note)
})

test('a tap too many is for nobody, though another button has come under the thumb', async ({ page }) => {
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await expect(tool(page, '笔记')).toBeEnabled(patiently)
  // The position is measured once, before the first tap. The second tap therefore hits the same
  // spot on the screen even if the button has moved away, which a click on the locator would not
  // do.
  const tapTwice = async (button: Locator) => {
    const { x, y, width, height } = (await button.boundingBox())!
    for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x + width / 2, y + height / 2)
  }
  // The tools move up to make room for the question.
  await tapTwice(tool(page, '笔记'))
  const next = page.getByRole('button', { name: '下一步' })
  await expect(next).toBeVisible()
  await expect(page.getByText('正在定位')).toBeHidden()

  // The form's own button stands in the same place.
  await tapTwice(next)
  await expect(page.getByRole('dialog', { name: '新增标注' })).toBeVisible()
  await expect(page.getByText('请选择至少一个问题类型')).toBeHidden()
})

test('on a small phone, a tap on a button of the note form ticks no issue', async ({ page }) => {
  // On a screen this small the form has to scroll, so its buttons and the list of issues come
  // close to each other.
  await page.setViewportSize({ width: 360, height: 740 })
  await signIn(page, 'chenjing')
  await openModule(page, '管网运行图')
  await expect(tool(page, '笔记')).toBeEnabled(patiently)
  await tool(page, '笔记').click()
  await page.getByRole('button', { name: '下一步' }).click()
  const adding = page.getByRole('dialog', { name: '新增标注' })
  await adding.getByLabel('问题地址').fill('东门口')
  await adding.getByLabel('其他：').scrollIntoViewIfNeeded()
  await adding.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择至少一个问题类型')).toBeVisible()
  // The message alone would not tell where the tap ended; no ticked box shows that it did not
  // reach the list as well.
  await expect(adding.getByRole('checkbox', { checked: true })).toHaveCount(0)
})
