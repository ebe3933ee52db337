/*
 * Checks that edits to a draft's photos stay on the phone until a save, by comparing the sandbox's
 * stored files with what the form does. Photos are first removed and the form left, then one is
 * added and saved with the answer lost, and finally the remaining removals are saved for good.
 * Each round builds on the file count the one before it left, so their order matters.
 */
import type { Locator } from '@playwright/test'
import { storedFiles } from '../../sandbox/services/common/files'
import { regulationsOf } from '../../sandbox/services/regulatoryLedger/regulations'
import { orderTrouble } from '../../sandbox/trouble'
import { addPhoto } from '../support/addPhoto'
import { expect, test } from '../support/fixtures'
import { resultUnknown } from '../support/resultUnknown'
import { button, edit, form, openList, openRecord, openUnit, region, reply, send } from './steps'

const unitCuuid = 'SP-unit2'
/**
 * Reads the sandbox's store afresh on each call, for the first record of the unit. That record
 * must exist, or the non-null assertion gives way to a TypeError.
 */
const filesOf = (bizType: string) => {
  const [record] = regulationsOf(unitCuuid)
  return storedFiles.value.filter((file) => file.bizId === record!.id && file.bizType === bizType).map(({ id }) => id)
}

test('the photos of a draft change only when it is saved', async ({ page }) => {
  await openList(page, 'jianguanyuan')
  await openUnit(page, '石牌商业广场')
  await openRecord(page, '已保存')
  const ground = region(form(page), '地面检查')
  const photos = region(page, '现场图片')
  const scene = region(form(page), '现场照片')

  async function remove(scope: Locator) {
    // A locator is looked up anew at each use, so the count has to be taken before the click to
    // tell that one photo went.
    const all = button(scope, /^删除照片/)
    const before = await all.count()
    await all.last().click()
    await reply(page, '确认删除')
    await expect(all).toHaveCount(before - 1)
  }
  async function openPhotos() {
    await button(ground, /^上传图片/)
      .first()
      .click()
    return region(photos, '近景图')
  }
  async function leave() {
    await button(form(page), '返回').click()
    await reply(page, '离开')
    await expect(form(page)).toBeHidden()
  }
  const files = () => [...filesOf('regulationOutliersNear'), ...filesOf('regulationScene')]

  await edit(page)
  const stored = files()
  await expect(button(scene, /^查看照片/)).toHaveCount(1)
  await remove(await openPhotos())
  await button(photos, '返回').click()
  await remove(scene)
  await leave()
  expect(files()).toEqual(stored)

  // The record is stored with another photo, and nobody hears of it.
  await openRecord(page, '已保存')
  await edit(page)
  await addPhoto(page, await openPhotos(), '拍照')
  await expect(photos.getByRole('progressbar')).toHaveCount(0)
  await button(photos, '返回').click()
  // The loss stays in force for the retries too, until the order for 0 calls further down ends it.
  orderTrouble({ path: '/vrek/unitRegulation/save', calls: 99, lost: true })
  await button(form(page), '保存').click()
  await resultUnknown(page)
  const withAnother = files()
  expect(withAnother).toHaveLength(stored.length + 1)
  await remove(await openPhotos())
  await button(photos, '返回').click()
  expect(files()).toEqual(withAnother)

  orderTrouble({ path: '/vrek/unitRegulation/save', calls: 0 })
  await remove(scene)
  await send(page, '保存')
  // With N files at first, the lost save made N + 1. Taking away one near photo and the one scene
  // photo leaves N - 1.
  expect(files()).toHaveLength(stored.length - 1)
})
