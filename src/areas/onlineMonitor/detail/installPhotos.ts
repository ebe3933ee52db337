import { reactive } from 'vue'
import type { PhotoGroup } from '@/components/photos/photoGroups'
import { namedAfter, storePhotos } from '@/components/photos/storePhotos'
import { getDefaultAjaxParam, getIotPicUrl, getIOTPath, getJson } from '@/net/requestLayer'
import { useSend } from '@/net/useSend'
import { toast } from '@/shell/dialogs'

/** What photos of a device's place are kept under. */
export const photoKinds = [
  { title: '远景图片', bizType: 'facility_long' },
  { title: '近景图片', bizType: 'facility' },
  { title: '安装图片', bizType: 'facility_setup' },
] as const
export type PhotoKind = (typeof photoKinds)[number]['bizType']

export interface StoredPhoto {
  id: string
  name: string
  url: string
}

/** The stored photos of one kind, by the device's id in the register. */
export async function askPhotos(bizType: PhotoKind, bizId: number): Promise<StoredPhoto[]> {
  const url = `${getIOTPath()}/sysUploadFile/getUploadFilesByBizId`
  const files = await getJson<{ id: string; sourceFileName: string }[]>(url, {
    ...getDefaultAjaxParam(),
    bizType,
    bizId,
  })
  return (files ?? []).map(({ id, sourceFileName }) => ({ id, name: sourceFileName, url: getIotPicUrl(id) }))
}

/** Photos that were taken of one device and wait to be stored, a group per kind. */
export function collectPhotos() {
  const groups = reactive(
    photoKinds.map(({ title, bizType }): PhotoGroup => ({ title: `新增${title}`, bizType, uploadImgs: [] })),
  )

  /** Answers how many could not be stored. They stay. */
  async function store(group: PhotoGroup, bizId: number): Promise<number> {
    const sent = [...group.uploadImgs]
    const failed = await storePhotos(sent, { server: 'iot', bizId, bizType: group.bizType, ...namedAfter(bizId) })
    group.uploadImgs = group.uploadImgs.filter((photo) => failed.includes(photo) || !sent.includes(photo))
    return failed.length
  }

  const send = useSend()
  async function submit(facilityId: number) {
    if (!groups.some(({ uploadImgs }) => uploadImgs.length)) return
    const sent = await send(() => Promise.all(groups.map((group) => store(group, facilityId))), {
      text: '正在上传照片',
    })
    if (!sent) return
    const failed = sent.result.reduce((sum, count) => sum + count)
    if (failed) void toast(`${failed}张照片上传失败，请重新提交`, { icon: 'error' })
    else void toast('您的操作成功', { icon: 'success' })
  }

  return { groups, submit }
}
export type CollectedPhotos = ReturnType<typeof collectPhotos>
