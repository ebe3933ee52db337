import { nowAs } from '@/components/form/dates'
import { sameCode } from '@/components/form/options'
import type { PickedPhoto } from '@/components/photos/pickedPhotos'
import { logService } from '@/net/logService'
import { dataOrRefusal, failureText, isSessionEnd, isUnanswered, RequestFailure } from '@/net/requestFailure'
import { safeProdService, type DailyPerformCheck, type DutyProject, type NewCheck } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { takeStep } from '@/net/steps'
import { toast } from '@/shell/dialogs'
import { behindMask } from '@/shell/loadingMask'
import { createPhotoStore, findChecks, photoIdsOf } from './checkPhotos'
import { photosUnderWay } from './photosUnderWay'

const maxRetries = 3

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

type PhotoStore = ReturnType<typeof createPhotoStore>

/** Tries each photo once. Answers the last failure, and nothing when all are stored. */
async function storeAll(photos: PickedPhoto[], store: PhotoStore): Promise<unknown> {
  let failure: unknown
  for (const step of [...photos.map((photo) => () => store.add(photo)), () => store.keepOnly(photos)]) {
    try {
      await step()
    } catch (error) {
      if (isSessionEnd(error)) throw error
      failure = error
      // Nobody answers: the others would only make the user wait.
      if (isUnanswered(error) || !(error instanceof RequestFailure && error.status)) break
    }
  }
  return failure
}

async function upload(photos: PickedPhoto[], store: PhotoStore) {
  for (let retries = 0; retries <= maxRetries; retries++) {
    if (retries) logTrouble('上传图片重试', `${nowAs('second')} : ${retries}`)
    const failure = await storeAll(photos, store)
    if (!failure) return true
    logTrouble('上传图片失败')
    // The server has been asked for it long enough.
    if (isUnanswered(failure)) break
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

/**
 * The user's check-in of today at this object, if it still waits for photos. One that the office has rejected gets them
 * among its records, where they count as new.
 */
export async function findOpenCheck({ infoId, checkType }: Pick<NewCheck, 'infoId' | 'checkType'>) {
  const checks = await findChecks(undefined, { infoId, checkType: String(checkType) })
  const lacksPhotos = (check: DailyPerformCheck) =>
    !photoIdsOf(check).length || photosUnderWay.before(check.id)?.length === 0
  return checks.find((check) => check.needUpdate !== 1 && lacksPhotos(check))
}

/** A saved check-in that still waits for photos. */
interface OpenCheck {
  id: Id
  store: PhotoStore
  /** One that was found again stays: another would have a later time. */
  mayWithdraw: boolean
}

function openCheck(id: Id, mayWithdraw: boolean, held?: Id[]): OpenCheck {
  photosUnderWay.begin(id, [])
  return { id, mayWithdraw, store: createPhotoStore({ id }, held) }
}

async function openAgain(record: NewCheck): Promise<OpenCheck | undefined> {
  const check = await findOpenCheck(record)
  return check && openCheck(check.id, false, photoIdsOf(check))
}

/** Answers nothing when the user has checked in already, with all photos. */
const save = (record: NewCheck) =>
  takeStep({
    async run(): Promise<OpenCheck | undefined> {
      const answer = dataOrRefusal(await safeProdService.saveCheck(record))
      if (answer?.status === 'success' && answer.entity?.id) return openCheck(answer.entity.id, true)
      if (!answer || answer.status === 'success') throw new RequestFailure('')
      // It may be the user's own, whose answer or photos were lost on the way.
      return openAgain(record)
    },
    find: () => openAgain(record),
  })

/** `stranded`: photos are missing, and the record stands. */
export type Outcome = 'stored' | 'repeated' | 'withdrawn' | 'stranded'

/**
 * The check-in of one form, however many tries it takes: the record is saved first, then its photos, and it must not
 * stand without them. The answered function rejects when nothing was saved.
 */
export function createCheckIn() {
  let open: OpenCheck | undefined

  return async function checkIn(record: NewCheck, photos: PickedPhoto[]): Promise<Outcome> {
    // It may have been withdrawn although the answer was lost.
    if (open && !(await findChecks()).some(({ id }) => sameCode(id, open!.id))) open = undefined
    open ??= await save(record)
    if (!open) return 'repeated'
    const { id, store, mayWithdraw } = open
    const isStored = await behindMask(() => upload(photos, store), '图片上传中')
    if (!isStored && !(mayWithdraw && (await withdraw(id)))) return 'stranded'
    photosUnderWay.end(id)
    if (isStored) return 'stored'
    open = undefined
    return 'withdrawn'
  }
}
