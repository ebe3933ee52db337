import { nowAs } from '@/components/form/dates'
import { sameCode } from '@/components/form/options'
import { storePhoto } from '@/components/photos/storePhotos'
import { isSessionEnd, isUnanswered, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type CheckFilters, type DailyPerformCheck } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { ownUserId } from '../ownUserId'

export const maxPhotos = 5

/** The user's check-ins of a day. */
export async function findOwnChecks(day = nowAs('date'), filters: CheckFilters = {}): Promise<DailyPerformCheck[]> {
  const query = { startTime: day, endTime: day, userId: ownUserId(), pageNumber: 1, pageSize: 100 }
  return (await safeProdService.getCheckHistory({ ...filters, ...query }))?.records ?? []
}

interface Photo {
  file?: Blob
}

/**
 * Stores the photos of one check-in, which `held` some before, and answers their ids. It may be called again with a
 * photo after a failure. They go one after the other: when an answer is lost, what the server holds more than before
 * is the photo that was under way.
 */
export function createPhotoStore({ id, checkTime }: { id: Id; checkTime?: string }, held: Id[] = []) {
  const day = (checkTime ?? nowAs('date')).slice(0, 10)
  const stored = new Map<Blob | undefined, Id>()
  let inDoubt: Photo | undefined

  function keep({ file }: Photo, picId: Id) {
    stored.set(file, picId)
    held = [...held, picId]
  }

  async function settleDoubt() {
    if (!inDoubt) return
    const check = (await findOwnChecks(day)).find((one) => sameCode(one.id, id))
    if (!check) throw new RequestFailure('没有找到这次打卡，请返回后重试', { status: 200 })
    const arrived = check.imgList?.find(({ picId }) => !held.some((known) => sameCode(known, picId)))
    if (arrived) keep(inDoubt, arrived.picId)
    inDoubt = undefined
  }

  /** Answers nothing when nobody knows whether it has arrived. */
  async function send(photo: Photo): Promise<Id> {
    try {
      return await storePhoto(photo, { server: 'safeProduction', bizType: 'dailyPerFormCheck', bizId: id })
    } catch (error) {
      // A phone that has lost its network meanwhile may have sent it too.
      const mayHaveArrived = error instanceof RequestFailure && (!error.status || isUnanswered(error))
      if (isSessionEnd(error) || !mayHaveArrived) throw error
      return ''
    }
  }

  return async function store(photo: Photo): Promise<Id> {
    await settleDoubt()
    if (!stored.has(photo.file)) {
      const picId = await send(photo)
      if (picId) keep(photo, picId)
      else {
        inDoubt = photo
        await settleDoubt()
      }
    }
    const picId = stored.get(photo.file)
    if (picId === undefined) throw new RequestFailure('图片上传失败，请重试', { status: 200 })
    return picId
  }
}
