import { shallowRef } from 'vue'
import { photoFileService, pictureUrl } from '@/net/photoFileService'
import { failureText, RequestFailure } from '@/net/requestFailure'
import { safeProdService } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'
import { alert, toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'

/** A photo with a `file` is still on the phone only. */
export interface HazardPhoto {
  url: string
  file?: Blob
}

export const storedPhotos = (ids?: Id[] | null): HazardPhoto[] =>
  (ids ?? []).map((id) => ({ url: pictureUrl.safeProduction(id) }))

/**
 * For `catch`: tells the user in its own words, and passes the failure on as told. It counts as answered, because
 * the next try looks first at what the server has.
 */
const telling = (tell: (error: RequestFailure) => unknown) => (error: unknown) => {
  if (!(error instanceof RequestFailure) || error.expired) throw error
  tell(error)
  throw Object.assign(new RequestFailure(error.msg, { status: error.status }), { shown: true })
}

const idFields = { riskEliminateReport: 'reportPicIds', riskEliminateDispose: 'disposePicIds' } as const

/** The one photo of a report or of its rectification. */
export function useHazardPhoto(bizType: keyof typeof idFields, storedIds?: Id[] | null) {
  const photo = shallowRef<HazardPhoto | undefined>(storedPhotos(storedIds)[0])
  /** The last photo that went out, and the files that it is to replace. */
  let sent: { file: Blob; bizId: Id; former: Id[] } | undefined

  const idsOf = async (reportId: Id) => (await safeProdService.getOneById({ reportId }))?.[idFields[bizType]] ?? []

  async function replaceStored(file: Blob, bizId: Id) {
    const mayHaveAny = Boolean(storedIds?.length) || sent?.bizId === bizId
    const held = mayHaveAny ? await idsOf(bizId) : []
    const isNew = (id: Id) => !sent?.former.includes(id)
    // It may have arrived although its answer was lost.
    if (sent?.file !== file || !held.some(isNew)) {
      sent = { file, bizId, former: held }
      await takeStep({
        run: () => photoFileService.uploadFile(file, { server: 'safeProduction', bizType, bizId }),
        find: async () => (await idsOf(bizId)).find(isNew)?.toString(),
      }).catch(
        telling((error) => {
          const message = `${failureText(error, '网络故障')}。再次提交即可重传图片。`
          void alert({ title: '图片上传失败', message })
        }),
      )
    }
    for (const id of held.filter((id) => !isNew(id))) {
      await photoFileService
        .deleteFile('safeProduction', id)
        .catch(telling(() => toast('原有图片未能删除，请再次提交', { icon: 'error' })))
    }
  }

  return {
    photo,
    /**
     * Sends a new photo to its saved record, and deletes the stored one when it is there. It may be repeated after a
     * failure, which it has shown.
     */
    async store(bizId: Id) {
      const file = photo.value?.file
      if (file) await behindMask(() => replaceStored(file, bizId), '图片上传中')
    },
  }
}
