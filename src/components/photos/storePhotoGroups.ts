import { deviceIotService } from '@/net/deviceIotService'
import { isSessionEnd } from '@/net/requestLayer'
import type { Id } from '@/net/serviceTable'
import { confirm, lock } from '@/shell/dialogs'
import type { PickedPhoto } from './pickedPhotos'

interface PhotoGroup {
  photos: PickedPhoto[]
  /** The order that they belong to, and the name of their kind. */
  bizId: Id
  bizType: string
}

const automaticRetries = 3

/**
 * Sends the photos of an order that has just been saved, all at the same time, and by itself once more what
 * failed. After some retries the user decides. Answers true when all are stored, false when the user lets the
 * rest go: the order stands either way. Rejects only when the session has ended.
 */
export async function storePhotoGroups(
  groups: PhotoGroup[],
  store = deviceIotService.storeOrderPhoto,
): Promise<boolean> {
  if (groups.every(({ photos }) => !photos.length)) return true
  const coverApp = () => lock('图片上传中')
  let cover = coverApp()
  let retries = 0
  /** One for all groups that fail meanwhile. It stays when the user has given up. */
  let question: Promise<boolean> | undefined
  let giveUp = () => {}
  const givenUp = new Promise<false>((done) => (giveUp = () => done(false)))

  async function ask() {
    cover.close()
    const again = await confirm({ title: '提示', message: '有部分图片未上传成功', confirmText: '重试' })
    if (again) {
      cover = coverApp()
      retries = 0
      question = undefined
    } else giveUp()
    return again
  }

  async function isStored({ file }: PickedPhoto, owner: { bizId: Id; bizType: string }) {
    try {
      await store(file, owner)
      return true
    } catch (error) {
      if (isSessionEnd(error)) throw error
      return false
    }
  }

  async function send({ photos, ...owner }: PhotoGroup) {
    for (let waiting = photos; ;) {
      const stored = await Promise.all(waiting.map((photo) => isStored(photo, owner)))
      waiting = waiting.filter((_, index) => !stored[index])
      if (!waiting.length) return
      if ((question || ++retries > automaticRetries) && !(await (question ??= ask()))) return
    }
  }

  try {
    return await Promise.race([givenUp, Promise.all(groups.map(send)).then(() => true)])
  } finally {
    cover.close()
  }
}
