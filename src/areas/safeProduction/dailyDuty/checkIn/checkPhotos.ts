import { nowAs } from '@/components/form/dates'
import { sameCode } from '@/components/form/options'
import { storePhoto } from '@/components/photos/storePhotos'
import { isSessionEnd, isUnanswered, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type CheckFilters, type DailyPerformCheck } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'
import { ownUserId } from '../ownUserId'

export const maxPhotos = 5

/**
 * A day's check-ins: the user's own, unless `filters` tell whose. Whoever has to wait for them is behind the mask
 * already.
 */
export async function findChecks(day = nowAs('date'), filters: CheckFilters = {}): Promise<DailyPerformCheck[]> {
  const query = { userId: ownUserId(), ...filters, startTime: day, endTime: day, pageNumber: 1, pageSize: 100 }
  return (await safeProdService.getCheckHistory(query, { quiet: true }))?.records ?? []
}

export const findCheck = async (
  { id, checkTime }: Pick<DailyPerformCheck, 'id' | 'checkTime'>,
  filters?: CheckFilters,
) => (await findChecks(checkTime.slice(0, 10), filters)).find((one) => sameCode(one.id, id))

export const photoIdsOf = ({ imgList }: DailyPerformCheck): Id[] => (imgList ?? []).map(({ picId }) => picId)

interface Photo {
  file?: Blob
}

/** A gateway has given up on a server that may still be busy. A line that broke can be tried again at once. */
function asBrokenLine(error: unknown): never {
  throw isUnanswered(error) && !error.status ? new RequestFailure(error.msg) : error
}

/**
 * Stores the photos of one check-in, which `held` some before. They go one after the other: when an answer is lost,
 * what the server holds more than before is the photo that was under way.
 */
export function createPhotoStore({ id, checkTime = nowAs('date') }: { id: Id; checkTime?: string }, held: Id[] = []) {
  const stored = new Map<Blob | undefined, Id>()
  let inDoubt: Photo | undefined

  async function heldNow() {
    const check = await findCheck({ id, checkTime })
    if (!check) throw new RequestFailure('没有找到这次打卡，请返回后重试', { status: 200 })
    return photoIdsOf(check)
  }
  const findArrived = async () => (await heldNow()).find((picId) => !held.some((known) => sameCode(known, picId)))

  function keep({ file }: Photo, picId: Id) {
    stored.set(file, picId)
    held = [...held, picId]
  }

  async function settleDoubt() {
    if (!inDoubt) return
    const arrived = await findArrived()
    if (arrived !== undefined) keep(inDoubt, arrived)
    inDoubt = undefined
  }

  async function send(photo: Photo) {
    const owner = { server: 'safeProduction', bizType: 'dailyPerFormCheck', bizId: id } as const
    try {
      const run = () => storePhoto(photo, owner).catch(asBrokenLine)
      const picId = await takeStep<Id>({ run, find: findArrived })
      if (picId) return keep(photo, picId)
      inDoubt = photo
    } catch (error) {
      // A phone that has lost its network meanwhile may have sent it too.
      const mayHaveArrived = error instanceof RequestFailure && (!error.status || isUnanswered(error))
      if (isSessionEnd(error) || !mayHaveArrived) throw error
      inDoubt = photo
      // The server has been asked for long enough.
      if (isUnanswered(error)) throw error
    }
    await settleDoubt()
  }

  const store = {
    /** Answers the photo's id. It may be called again with a photo after a failure. */
    async add(photo: Photo): Promise<Id> {
      await settleDoubt()
      if (!stored.has(photo.file)) await send(photo)
      const picId = stored.get(photo.file)
      if (picId === undefined) throw new RequestFailure('图片上传失败，请重试', { status: 200 })
      return picId
    },

    async remove(picId: Id) {
      await takeStep({
        run: () => safeProdService.deleteUploadFile({ id: picId }),
        find: async () => ((await heldNow()).some((other) => sameCode(other, picId)) ? undefined : true),
      })
      for (const [file, other] of stored) if (other === picId) stored.delete(file)
    },

    /** A photo that the user has taken away after a failed try may have arrived all the same. */
    async keepOnly(photos: Photo[]) {
      await settleDoubt()
      for (const [file, picId] of stored) if (!photos.some((photo) => photo.file === file)) await store.remove(picId)
    },
  }
  return store
}
