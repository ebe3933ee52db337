/*
 * Takes photos and attachments through adding, uploading, failing, retrying and deleting in
 * several samples of the widgets page. The tests look at both ends: the buttons on the page, and
 * the files the sandbox server holds, through uploads(). Where stamps matter, the camera is given
 * a plain grey wall and the stored bytes are decoded again to find writing on it. Troubles are
 * ordered before the upload they are to hit, and the phone's answers are set before the page
 * opens.
 */
import type { Locator, Page } from '@playwright/test'
import { findAccount } from '../../sandbox/accounts'
import { writePng } from '../../sandbox/png'
import { uploads } from '../../sandbox/services/common/files'
import { startSession } from '../../sandbox/sessions'
import { orderTrouble } from '../../sandbox/trouble'
import { expect, test } from '../support/fixtures'

const uploadPath = '/vrek/uploadFile/batchUploadFile'

/** A wall in one colour: whatever else is in a photo was written there. */
const wall = writePng(1600, new Uint8Array(1600 * 1200), [110, 110, 110], [0, 0, 0])
/**
 * The picture travels inside the answer as a data URL, so the phone needs no file to load.
 */
const wallAhead = { camera: { picture: `data:image/png;base64,${wall.toString('base64')}` } }

async function openWidgets(page: Page, name: string): Promise<Locator> {
  // The session's token goes along in the address, which signs the user in without a form.
  await page.goto(`/sandbox/widgets/index.html?token=${startSession(findAccount('chenjing')!)}`)
  return page.getByRole('region', { name, exact: true })
}

async function addPhoto(page: Page, photos: Locator, source: '拍照' | '从相册里选取' = '拍照') {
  // The source dialog opens after this click. The function returns once a source is chosen, so
  // callers wait for the photo or the upload themselves.
  await photos.getByRole('button', { name: '添加照片' }).click()
  await page.getByRole('dialog', { name: '照片来源' }).getByRole('button', { name: source }).click()
}

async function answer(page: Page, button: string) {
  // Answers a question that is already open, so a delete button has to be pressed before.
  await page.getByRole('alertdialog', { name: '删除照片' }).getByRole('button', { name: button }).click()
}

/** Where there is writing in a photo of the wall, and how large it is. */
const read = (page: Page, bytes: Uint8Array) =>
  page.evaluate(async (text) => {
    // The bytes come in as base64 and the browser decodes them, so the test needs no image decoder
    // of its own.
    const photo = await createImageBitmap(await (await fetch(`data:;base64,${text}`)).blob())
    const { width, height } = photo
    const pen = new OffscreenCanvas(width, height).getContext('2d')!
    pen.drawImage(photo, 0, 0)
    // Left and top corner of each place, as shares of the width and height. Every place is half
    // the photo wide and 15% high. In a photo of 1024 by 768, rightBottom starts at about 512, 652
    // and reaches down to the lower edge.
    const places = { leftTop: [0, 0], rightTop: [0.5, 0], middle: [0.25, 0.4], rightBottom: [0.5, 0.85] }
    const written = Object.entries(places).filter(([, [x, y]]) => {
      const { data } = pen.getImageData(x! * width, y! * height, width / 2, height * 0.15)
      // Looks at the red value of each pixel, which is every fourth byte. The wall has 110, so
      // values below 50 or above 170 count as writing, and the small changes from compression do
      // not.
      return data.some((light, at) => at % 4 === 0 && Math.abs(light - 110) > 60)
    })
    return { width, height, written: written.map(([place]) => place) }
  }, Buffer.from(bytes).toString('base64'))

test('photos of a form: stamped, stored, refused, tried again, viewed and deleted', async ({ page, phone }) => {
  await phone.answers(wallAhead)
  const photos = await openWidgets(page, '表单照片')
  const first = photos.getByRole('button', { name: '查看照片1' })

  await test.step('the camera’s photo carries both stamps to the server', async () => {
    await addPhoto(page, photos)
    await expect.poll(() => uploads().length).toBe(1)
    // The bytes are split off, so the remaining fields can be compared as a plain object and the
    // bytes go to the stamp check.
    const [{ bytes, ...file }] = uploads() as [ReturnType<typeof uploads>[number]]
    expect(file).toMatchObject({ server: 'vrek', bizType: 'siteWorkProblem', bizId: '7', fileExt: 'jpg' })
    // The wall of 1600 by 1200 arrives scaled by 0.64, which gives 1024 by 768.
    expect(await read(page, bytes)).toEqual({ width: 1024, height: 768, written: ['rightTop', 'rightBottom'] })
  })

  await test.step('the album’s photo is refused, stays, and goes at the second try', async () => {
    // The trouble lasts for one call, so the first upload fails and the retry goes through without
    // further setup.
    orderTrouble({ path: uploadPath, calls: 1, msg: '磁盘已满' })
    await addPhoto(page, photos, '从相册里选取')
    await expect(page.getByText('磁盘已满')).toBeVisible()
    await photos.getByRole('button', { name: '重新上传照片2' }).click()
    await expect.poll(() => uploads().length).toBe(2)
    // The first file is still stored, so the album's photo is the second. It lacks the stamp at
    // the top right that the camera's photo has.
    expect((await read(page, uploads()[1]!.bytes)).written).toEqual(['rightBottom'])
  })

  await test.step('a tap shows it large', async () => {
    await first.click()
    await expect(page.getByRole('dialog', { name: '图片预览' })).toBeVisible()
    // Going back in the history has to close the preview and leave the form open, since the next
    // step goes on with it.
    await page.goBack()
    await expect(page.getByRole('dialog', { name: '图片预览' })).toBeHidden()
  })

  await test.step('deleting asks first, and takes the file along', async () => {
    // Remembers the second file before anything is deleted. The first question is cancelled and
    // the second confirmed, and the comparison at the end shows that just the first file went.
    const [, kept] = uploads()
    await photos.getByRole('button', { name: '删除照片1' }).click()
    await answer(page, '取消删除')
    await photos.getByRole('button', { name: '删除照片1' }).click()
    await answer(page, '确认删除')
    await expect(page.getByText('删除图片成功')).toBeVisible()
    await expect(photos.getByRole('button', { name: /查看照片/ })).toHaveCount(1)
    expect(uploads()).toEqual([kept])
  })
})

test('photos can wait for the form to be submitted', async ({ page }) => {
  const photos = await openWidgets(page, '提交时上传')
  await addPhoto(page, photos)
  await addPhoto(page, photos)
  await expect(photos.getByRole('button', { name: /查看照片/ })).toHaveCount(2)
  // Both photos are on the page by now, so an empty list means that uploading really waits for the
  // submit button.
  expect(uploads()).toHaveLength(0)
  await photos.getByRole('button', { name: '提交' }).click()
  await expect.poll(() => uploads().length).toBe(2)
})

test('photo groups: a refused photo is dropped with a word, others carry time and place', async ({ page, phone }) => {
  await phone.answers(wallAhead)
  const photos = (await openWidgets(page, '照片组')).getByRole('region', { name: '问题照片' })
  // A refused photo stays for another try in the form sample, but here it has to disappear after
  // the message.
  orderTrouble({ path: uploadPath, calls: 1, status: 500 })
  await addPhoto(page, photos)
  // The hint about holding the phone sideways is dismissed for the first photo. The later ones in
  // this test are added without it.
  await page.getByRole('alertdialog', { name: '请横拍照片' }).getByRole('button').click()
  await expect(page.getByText('服务暂时不可用')).toBeVisible()
  await expect(photos.getByRole('button', { name: /照片1/ })).toHaveCount(0)

  await addPhoto(page, photos)
  await expect(photos.getByRole('button', { name: '点击关联' })).toBeVisible()
  // In this sample the writing is at the top left and in none of the other three places.
  expect((await read(page, uploads()[0]!.bytes)).written).toEqual(['leftTop'])

  await photos.getByRole('button', { name: '删除照片1' }).click()
  await answer(page, '确认删除')
  await expect(photos.getByRole('button', { name: '点击关联' })).toBeHidden()
  expect(uploads()).toHaveLength(0)

  // Below a bridge there is no position. Nobody stands there until the phone gives up looking for one.
  await page.evaluate(() => localStorage.setItem('browserPhone', '{"position":{"answer":"silent"}}'))
  await addPhoto(page, photos)
  // The photo has to appear even though no position comes. The longer timeout leaves room for the
  // phone to give up first.
  await expect(photos.getByRole('button', { name: '点击关联' })).toBeVisible({ timeout: 8000 })
})

test('collected photos that the screen stores stay until they are there', async ({ page }) => {
  const photos = await openWidgets(page, '收集并上传')
  // This sample stores its files with another service, so the trouble is ordered for that path.
  orderTrouble({ path: '/gwxj/uploadFile/batchUploadFile', calls: 1, msg: '磁盘已满' })
  await addPhoto(page, photos, '从相册里选取')
  await expect(page.getByText('磁盘已满')).toBeVisible()
  await photos.getByRole('button', { name: '重新上传照片1' }).click()
  // The click waits until the retried photo can be viewed, and the uploads are read after that.
  await photos.getByRole('button', { name: '查看照片1' }).click()
  expect(uploads()).toMatchObject([{ server: 'gwxj', bizType: 'nwHandlePic' }])
  await photos.getByRole('button', { name: '删除照片1' }).click()
  await answer(page, '确认删除')
  await expect.poll(() => uploads().length).toBe(0)
  await expect(photos.getByRole('button', { name: /照片1/ })).toHaveCount(0)
})

test('without a camera plug-in the user chooses a file, which has to be a picture', async ({ page, phone }) => {
  await phone.answers({ camera: { missing: true } })
  const photos = await openWidgets(page, '只收集')
  // Waiting has to begin before the button is pressed, because the chooser opens during addPhoto
  // and its event would otherwise be missed.
  const chooser = page.waitForEvent('filechooser')
  await addPhoto(page, photos, '从相册里选取')
  await (await chooser).setFiles({ name: 'wall.png', mimeType: 'image/png', buffer: wall })
  await photos.getByRole('button', { name: '查看照片1' }).click()
  // This sample removes the photo without a question, so no answer follows.
  await photos.getByRole('button', { name: '删除照片1' }).click()
  await expect(photos.getByRole('button', { name: '查看照片1' })).toBeHidden()

  const another = page.waitForEvent('filechooser')
  await addPhoto(page, photos, '从相册里选取')
  // The chooser lets a text file through here, so the refusal has to come from the page when it
  // tries to read the picture.
  await (await another).setFiles({ name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('no picture') })
  await expect(page.getByText('图片无法读取，请换一张')).toBeVisible()
  await expect(photos.getByRole('button', { name: '查看照片1' })).toBeHidden()
})

test('files of other kinds are attached under their names, and taken back', async ({ page }) => {
  const files = await openWidgets(page, '附件')
  const chooser = page.waitForEvent('filechooser')
  await files.getByRole('button', { name: '添加附件' }).click()
  await (await chooser).setFiles({ name: '管网图.v2.xlsx', mimeType: 'application/zip', buffer: Buffer.from('sheet') })
  await expect(files).toContainText('表格管网图.v2.xlsx')
  // The name is split at its last dot: 管网图.v2.xlsx becomes 管网图.v2 and xlsx. The extension follows
  // the name, although the file is handed over with the MIME type of a zip archive.
  const stored = { sourceFileName: '管网图.v2', fileExt: 'xlsx', bizType: 'sewagegwt' }
  await expect.poll(() => uploads()).toMatchObject([stored])
  await files.getByRole('button', { name: '删除管网图.v2.xlsx' }).click()
  await page.getByRole('alertdialog', { name: '删除附件' }).getByRole('button', { name: '确认删除' }).click()
  await expect.poll(() => uploads().length).toBe(0)
})
