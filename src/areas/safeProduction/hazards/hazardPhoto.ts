import { shallowRef } from 'vue'
import { photoFileService, pictureUrl } from '@/net/photoFileService'
import { failureText, isUnanswered, RequestFailure } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { alert, toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'

/** A photo with a `file` is still on the phone only. */
export interface HazardPhoto {
  url: string
  file?: Blob
}

export const storedPhotos = (ids?: Id[] | null): HazardPhoto[] =>
  (ids ?? []).map((id) => ({ url: pictureUrl.safeProduction(id) }))

/** For `catch`: tells the user in its own words, and passes the failure on as told. */
const telling = (tell: (error: unknown) => unknown) => (error: unknown) => {
  if (error instanceof RequestFailure && !error.expired) {
    error.shown = true
    tell(error)
  }
  throw error
}

/** The one photo of a report or of its rectification. */
export function useHazardPhoto(bizType: 'riskEliminateReport' | 'riskEliminateDispose', storedIds?: Id[] | null) {
  const photo = shallowRef<HazardPhoto | undefined>(storedPhotos(storedIds)[0])
  let serverMayHaveOne = Boolean(photo.value)

  async function deleteStored(bizId: Id) {
    await safeProdService.deleteUploadFileByBizTypeAndBizId({ bizType, bizId })
    serverMayHaveOne = false
  }

  async function replaceStored(file: Blob, bizId: Id) {
    // Not earlier: whoever picks another photo and then leaves without saving keeps the old one.
    if (serverMayHaveOne) await deleteStored(bizId).catch(telling(() => toast('请先删除原有图片', { icon: 'error' })))
    await photoFileService.uploadFile(file, { server: 'safeProduction', bizType, bizId }).catch(
      telling((error) => {
        serverMayHaveOne = isUnanswered(error)
        void alert({ title: '图片上传失败', message: `${failureText(error, '网络故障')}。再次提交即可重传图片。` })
      }),
    )
  }

  return {
    photo,
    deleteStored,
    /** Sends a new photo to its saved record. It may be repeated after a failure, which it has shown. */
    async store(bizId: Id) {
      const file = photo.value?.file
      if (file) await behindMask(() => replaceStored(file, bizId), '图片上传中')
    },
  }
}
