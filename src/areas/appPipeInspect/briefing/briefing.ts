import { nowAs } from '@/components/form/dates'
import { patrolService, type BriefingSignature, type PatrolKind, type SecurityBriefing } from '@/net/patrolService'
import { photoFileService } from '@/net/photoFileService'
import { isSessionEnd, RequestFailure } from '@/net/requestFailure'
import type { Id } from '@/net/serviceTable'
import { useSend } from '@/net/useSend'
import { cleanTaskStore } from '@/session/cleanTaskStore'
import { patrolTaskStore } from '@/session/patrolTaskStore'
import { tellError, warn } from '../inspectionUtils'

const taskStoreOf = (kind: PatrolKind) => (kind === '清疏' ? cleanTaskStore : patrolTaskStore)

const signedOn: Partial<Record<PatrolKind, string>> = {}

export function keepSignature(kind: PatrolKind, securityRecordId: Id) {
  taskStoreOf(kind).setDefaultSignId(securityRecordId)
  signedOn[kind] = nowAs('date')
}

/** Phones keep the app open for days, and yesterday's briefing does not cover today's work. */
export const hasSignedToday = (kind: PatrolKind) =>
  Boolean(taskStoreOf(kind).getDefaultSignId()) && signedOn[kind] === nowAs('date')

export const countWaitingBriefings = async (useWays: PatrolKind) =>
  (await patrolService.getSecuritySendList({ useWays }))?.length

/** What every request about a briefing says of it. */
export const aboutBriefing = ({ id, type, auth }: SecurityBriefing, useWays: PatrolKind) => ({
  securityId: id,
  type,
  company: auth?.company ?? '',
  useWays,
})

const uploadFailed = '签名上传失败，请稍后再试'
export class SignatureNotStored extends RequestFailure {}

/** Answers the stored file's id, or '' when the server names none. */
export async function uploadSignature(picture: string): Promise<Id> {
  try {
    return await photoFileService.uploadFile(await (await fetch(picture)).blob(), {
      server: 'vrek',
      key: 'uploadSignPic',
      bizType: 'securityRecord',
      name: (time) => `${time}.jpg`,
    })
  } catch (error) {
    if (error instanceof RequestFailure && error.status === 200) return ''
    throw isSessionEnd(error) ? error : new SignatureNotStored(uploadFailed)
  }
}

/** Stores a signature and signs with it. Answers nothing when that has failed; the user has been told. */
export function useSigning(failed = '签名提交失败，请稍后再试') {
  const send = useSend()
  return async (picture: string, record: Omit<BriefingSignature, 'files'>) => {
    if (!picture) return warn('请先签名再提交')
    return send(
      async () => {
        const files = await uploadSignature(picture)
        if (!files) throw new SignatureNotStored(uploadFailed)
        return patrolService.securityRecordSign({ ...record, files })
      },
      {
        // What a leader has sent is signed once. On the way in, another signature does no harm.
        unsure: record.teamId === '' ? false : undefined,
        failed: (error) =>
          error instanceof SignatureNotStored ? tellError(uploadFailed)('') : tellError(failed)(error),
      },
    )
  }
}
