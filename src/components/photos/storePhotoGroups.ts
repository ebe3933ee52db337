import type { FileOwner, PhotoServer } from '@/net/photoFileService'
import { isSessionEnd, isUnanswered } from '@/net/requestLayer'
import { confirm } from '@/shell/dialogs'
import { undisturbed } from '@/shell/loadingMask'
import { storePhoto, type WaitingPhoto } from './storePhotos'

/** Photos of one kind, with the record that they belong to. */
type PhotoGroup = Omit<FileOwner, 'server'> &
  Required<Pick<FileOwner, 'bizId' | 'bizType'>> & { photos: WaitingPhoto[] }

const automaticRetries = 3
/** In milliseconds. On a dead line each try takes a quarter of a minute: there is no time for a second one. */
const patience = 20_000

/**
 * Sends the photos of a record that has just been saved, all at the same time, under the mask with the back key
 * held, and by itself once more what failed. After some retries, or some time, the user decides. Answers true when all are stored,
 * false when the user lets the rest go: the record stands either way. Rejects only when the session has ended.
 */
export async function storePhotoGroups(
  server: PhotoServer,
  groups: PhotoGroup[],
  store = storePhoto,
): Promise<boolean> {
  if (groups.every(({ photos }) => !photos.length)) return true
  let retries = 0
  let begin = Date.now()
  /** An answer was lost on a server that cannot be asked what it has. Only the user may risk a second copy. */
  let mayDouble = false
  /** One for all groups that fail meanwhile. It stays when the user has given up. */
  let question: Promise<boolean> | undefined
  let giveUp = () => {}
  const givenUp = new Promise<false>((done) => (giveUp = () => done(false)))

  async function ask() {
    const message = mayDouble ? '有部分图片未收到上传结果，可能已经保存，重试可能会重复上传' : '有部分图片未上传成功'
    const again = await confirm({ title: '提示', message, confirmText: '重试' })
    if (again) {
      retries = 0
      begin = Date.now()
      mayDouble = false
      question = undefined
    } else giveUp()
    return again
  }

  async function isStored(photo: WaitingPhoto, owner: FileOwner) {
    try {
      await store(photo, owner)
      return true
    } catch (error) {
      if (isSessionEnd(error)) throw error
      mayDouble ||= isUnanswered(error)
      return false
    }
  }

  async function send({ photos, ...owner }: PhotoGroup) {
    for (let waiting = photos; ;) {
      const tried = Date.now()
      const stored = await Promise.all(waiting.map((photo) => isStored(photo, { server, ...owner })))
      waiting = waiting.filter((_, index) => !stored[index])
      if (!waiting.length) return
      const [now, another] = [Date.now(), Date.now() - tried]
      const isEnough = ++retries > automaticRetries || now + another - begin > patience
      if ((question || mayDouble || isEnough) && !(await (question ??= ask()))) return
    }
  }

  return undisturbed(() => Promise.race([givenUp, Promise.all(groups.map(send)).then(() => true)]), '图片上传中')
}
