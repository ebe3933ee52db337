import { toRaw } from 'vue'
import { photoFileService, type PhotoServer } from '@/net/photoFileService'
import { failureText, type RequestFailure } from '@/net/requestLayer'
import { takePictures, type PictureOptions, type PictureSource } from '@/plugins/camera'
import { confirm, toast } from '@/shell/dialogs'
import { undisturbed } from '@/shell/loadingMask'
import { wait } from '@/shell/wait'
import type { Drawing, Drawn } from '@/plugins/pictures/drawing'
import { drawPicture } from '@/plugins/pictures/drawPicture'

/* What all photo widgets do alike. Their own rules stand with them. */

/** How large a photo is, unless a screen wants it otherwise. */
export const photoSize: PictureOptions = { quality: 100, targetWidth: 1024, targetHeight: 768 }

/** Photos from the camera or the album. None when the user thought better of it, or was told what is wrong. */
export async function getPhotos(source: PictureSource, options = photoSize, max?: number): Promise<Blob[]> {
  try {
    return await takePictures(source, options, max)
  } catch (error) {
    console.error('[失败]获取照片', error)
    void toast(`${source === 'camera' ? '相机' : '相册'}打开失败，请检查权限后重试`, { icon: 'error' })
    return []
  }
}

/** The photo as it is kept: scaled down and stamped. Answers nothing for what is no picture; the user knows then. */
export async function preparePhoto(drawing: Omit<Drawing, 'fit'>, size = photoSize): Promise<Drawn | undefined> {
  try {
    return await drawPicture({ fit: { width: size.targetWidth, height: size.targetHeight }, ...drawing })
  } catch (error) {
    void toast(failureText(error, '图片处理失败，请重新选择'), { icon: 'error' })
    return undefined
  }
}

const addresses = new FinalizationRegistry<string>((url) => URL.revokeObjectURL(url))

/** Shows a photo from the phone's memory, for as long as anybody holds its record. */
export function showFromMemory<T extends { url?: string }>(record: T, file: Blob): T {
  record.url = URL.createObjectURL(file)
  addresses.register(toRaw(record), record.url)
  return record
}

/** A photo that is taken waits for what shall stand in it, but not for ever. */
export const inTime = <T>(ask: () => T | Promise<T>): Promise<T | undefined> =>
  Promise.race([
    Promise.resolve()
      .then(ask)
      .catch(() => undefined),
    wait(30_000).then(() => undefined),
  ])

/** Says why a server refused. Where it gave no reason, or no answer, the words do. Silent when the user knows. */
export function showRefusal(error: unknown, message: string, duration?: number) {
  const failure = error as RequestFailure
  if (failure.expired || failure.shown) return
  failure.shown = true
  void toast(failureText(failure.reply?.msg, message), { icon: 'error', duration })
}

/** What people call a stored file. */
export type FileWord = '图片' | '附件'

interface Discarding {
  /** Read when the user has answered: the file may have been stored meanwhile. Without an id there is none. */
  id: () => string | undefined
  server: PhotoServer
  what?: FileWord
}

/** Asks whether a photo shall go, and deletes its file. Answers whether it is to leave its list. */
export async function discard({ id: idOf, server, what = '图片' }: Discarding) {
  const asked = what === '图片' ? '照片' : what
  const sure = await confirm({
    title: `删除${asked}`,
    message: `确认是否删除${asked}`,
    confirmText: '确认删除',
    cancelText: '取消删除',
    danger: true,
  })
  const id = idOf()
  if (!sure || !id) return sure
  try {
    await undisturbed(() => photoFileService.deleteFile(server, id))
    void toast(`删除${what}成功`, { icon: 'success', duration: 1500 })
    return true
  } catch (error) {
    showRefusal(error, `删除${what}失败, 请稍后再试`, 1500)
    return false
  }
}
