import { getPath, getToken } from '../requestLayer'
import { send } from '../send'
import type { Id } from '../serviceTable'

/** Keeps a photo of an order under the order's number and the name of its kind. */
export async function storeOrderPhoto(
  photo: Blob,
  { bizId, bizType }: { bizId: Id; bizType: string },
): Promise<unknown> {
  const data = new FormData()
  data.append('file_data', photo, `${Date.now()}.jpg`)
  data.append('bizType', bizType)
  data.append('bizId', String(bizId))
  data.append('token', getToken())
  const request = { url: getPath('batchUploadFileDeviceOrder'), method: 'POST', data } as const
  // A large photo over a poor line takes a while. What comes back without a clear yes has to be sent again.
  return send(request, { timeout: 120_000 }, { succeeds: ({ success }) => success === true })
}
