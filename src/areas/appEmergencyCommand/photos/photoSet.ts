import { nowAs } from '@/components/form/dates'
import { getPhotos, preparePhoto } from '@/components/photos/photos'
import { photoFileService } from '@/net/photoFileService'
import { isSessionEnd, RequestFailure } from '@/net/requestLayer'
import type { PictureSource } from '@/plugins/camera'
import type { FixedStamp } from '@/plugins/pictures/stamp'
import { alert, toast } from '@/shell/dialogs'
import { behindMask, undisturbed } from '@/shell/loadingMask'
import { wait } from '@/shell/wait'
import { getCurrentPosition, type CurrentPosition } from '../map/position'

/** The stamped photo as a PNG data URL, so that a draft can keep it. */
export interface StampedPhoto {
  url: string
}

const size = { quality: 50, targetWidth: 1024, targetHeight: 768 }

/** A line without a value is left out, and the others keep their places. */
export function watermark(position: CurrentPosition | null, taskName: string | undefined, time: string): FixedStamp {
  const values = { 经度: position?.x, 纬度: position?.y, 地址: position?.address, 任务: taskName, 时间: time }
  const lines = Object.entries(values).flatMap(([name, value], index) =>
    value ? { text: `${name}：${value}`, x: 10, y: -150 + index * 30 } : [],
  )
  return { size: 16, shadow: 'rgba(0,0,0,0.9)', lines }
}

/** Nothing when the user thought better of it, or was told what is wrong. */
export async function openCarma(source: PictureSource, taskName?: string): Promise<StampedPhoto | undefined> {
  const [picture] = await getPhotos(source, size)
  if (!picture) return undefined
  const stamp = watermark(getCurrentPosition(), taskName, nowAs('second'))
  const drawn = await behindMask(() => preparePhoto({ picture, stamp, type: 'image/png', asText: true }, size))
  return drawn && { url: drawn.text! }
}

/** The photo that is on its way into its form. */
let coming: Promise<unknown> | undefined
export const takes = (adding: Promise<unknown>) => void (coming = adding)

/**
 * For who is about to send a form: the phone hands a photo over only a moment after its camera has closed. One that
 * never comes holds nobody up for long.
 */
export async function lastPhoto() {
  await undisturbed(() => Promise.race([coming, wait(5000)]))
  coming = undefined
}

/** The file service knows by the `Blob` what it has stored already, so each photo keeps its own. */
const files = new WeakMap<StampedPhoto, Promise<Blob>>()

function fileOf(photo: StampedPhoto) {
  if (!files.has(photo))
    files.set(
      photo,
      fetch(photo.url).then((read) => read.blob()),
    )
  return files.get(photo)!
}

/** Uploads a screen's photos side by side. It has three retries in the screen's whole life. */
export function createUploader(bizType: 'turnout' | 'problemreport') {
  let retries = 0

  async function storeAll(photos: StampedPhoto[]): Promise<string[]> {
    const store = async (photo: StampedPhoto) =>
      photoFileService.uploadFile(await fileOf(photo), {
        server: 'emg',
        bizId: 0,
        bizType,
        name: (time) => `${time}.png`,
      })
    try {
      return await Promise.all(photos.map(store))
    } catch (error) {
      if (isSessionEnd(error)) throw error
      if (retries++ < 3) return storeAll(photos)
      void alert({ title: '提示', message: '网络异常，上传图片失败' })
      throw Object.assign(new RequestFailure('网络异常，上传图片失败'), { shown: true })
    }
  }

  /** Answers the ids in the order of the photos. When it rejects, the user knows. */
  return async function uploadImg(photos: StampedPhoto[]): Promise<string[]> {
    const ids = await behindMask(() => storeAll(photos), '图片上传中')
    await behindMask(() => toast('图片上传成功', { icon: 'success', duration: 800, place: 'bottom' }), '提交中')
    return ids
  }
}
