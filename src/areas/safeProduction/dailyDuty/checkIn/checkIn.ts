import { nowAs } from '@/components/form/dates'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { storePhotos } from '@/components/photos/storePhotos'
import { logService } from '@/net/logService'
import { dataOrRefusal, failureText, isUnanswered, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type DutyProject, type NewCheck } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'
import { ownUserId } from '../ownUserId'

export const maxPhotos = 5
const maxRetries = 3

export const photoOwner = (bizId: Id) => ({ server: 'safeProduction', bizType: 'dailyPerFormCheck', bizId }) as const

/** The server sends no `checkId` before the check-in. Unlike a plan's, it may be 0. */
export const isCheckedIn = ({ checkId }: DutyProject) => (checkId ?? '') !== ''

/** The server knows of leave only by this word and the empty address. */
export function remarkAfterSwitch(remark: string, isOnLeave: boolean) {
  if (!isOnLeave) return ''
  if (remark.includes('休假')) return remark
  return remark ? `休假，${remark}` : '休假'
}

/** Tells the user when a picture is of a kind that the server does not take. */
export function isAcceptable({ file }: PickedPhoto) {
  if (file.type !== 'image/gif') return true
  void toast('上传图片格式仅支持jpg/jpeg/png', { icon: 'error' })
  return false
}

const write = (msg: string) => void logService.saveSystemLog({ msg })

/** Support reads these when somebody says that he could not check in. */
export const logTrouble = (what: string, detail = nowAs('second')) =>
  write(`[FE]error(安全生产->日常履职)：${what}：${detail}`)

/** Each attempt ends when all its uploads have; the next one sends what is left. Answers whether all arrived. */
async function upload(photos: PickedPhoto[], id: Id) {
  let pending = photos
  for (let retries = 0; retries <= maxRetries; retries++) {
    if (retries) logTrouble('上传图片重试', `${nowAs('second')} : ${retries}`)
    pending = await storePhotos(pending, photoOwner(id))
    if (!pending.length) return true
    logTrouble('上传图片失败')
  }
  return false
}

async function withdraw(id: Id) {
  logTrouble('上传图片重试，删除打卡记录')
  logTrouble('撤销打卡调用接口')
  try {
    await safeProdService.deleteDailyPerformCheck({ ids: id })
    logTrouble('[成功]日常履职-撤销打卡')
    return true
  } catch (error) {
    write(`[失败]日常履职-撤销打卡：${nowAs('second')} ${failureText(error)}`)
    return false
  }
}

/** The user's check-in of today at this object, if it still waits for its photos. */
async function findBareCheck({ infoId, checkType }: NewCheck) {
  const today = nowAs('date')
  const filters = { startTime: today, endTime: today, infoId, checkType: String(checkType), userId: ownUserId() }
  const page = await safeProdService.getCheckHistory({ ...filters, pageNumber: 1, pageSize: 10 })
  return page?.records?.find(({ imgList }) => imgList?.length === 0)
}

async function save(record: NewCheck) {
  try {
    return dataOrRefusal(await safeProdService.saveCheck(record))
  } catch (error) {
    // If the server has taken it, it will refuse a second try, and the photos could never follow.
    const entity = isUnanswered(error) && (await findBareCheck(record).catch(() => undefined))
    if (!entity) throw error
    return { status: 'success', entity }
  }
}

/** `stranded`: the photos did not arrive, and the record could not be withdrawn either. */
export type Outcome = 'stored' | 'repeated' | 'withdrawn' | 'stranded'

/** Saves the record, then its photos. A check-in must not stand without them. Rejects when nothing was saved. */
export async function checkIn(record: NewCheck, photos: PickedPhoto[]): Promise<Outcome> {
  const answer = await save(record)
  if (answer && answer.status !== 'success') return 'repeated'
  const id = answer?.entity?.id
  if (!id) throw new RequestFailure('')
  if (await behindMask(() => upload(photos, id), '图片上传中')) return 'stored'
  return (await withdraw(id)) ? 'withdrawn' : 'stranded'
}
