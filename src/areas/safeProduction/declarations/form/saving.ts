import type { Option } from '@/components/form/options'
import { dataOrRefusal, RequestFailure, type ServiceReply } from '@/net/requestFailure'
import { safeProdService as service } from '@/net/safeProdService'
import type { DeclarationChange, DeclarationInfo, DeclareChildType, Declaring } from '@/net/safeProdService'
import type { Id } from '@/net/serviceTable'
import { infoTypeOf } from '../../objectKinds'
import type { Draft } from './draft'
import { isCompleteType, records, updateContent } from './rules'

/** A stored declaration that is being edited, and who opened it. */
export interface Edit {
  id: Id
  kind: DeclareChildType
  stored: DeclarationInfo
  from?: string
}

const sending = <R extends Record<string, unknown>>(
  record: R,
  save: (record: NoInfer<R>) => Promise<ServiceReply<Declaring>>,
  update: (record: NoInfer<R> & DeclarationChange) => Promise<ServiceReply>,
) => ({ record, save: () => save(record), update: (change: DeclarationChange) => update({ ...record, ...change }) })

function sendingOf(declareChildType: DeclareChildType, draft: Draft, users: readonly Option[]) {
  switch (declareChildType) {
    case 5:
      return sending(
        { ...records[2](draft, users), declareChildType },
        service.commitPumpStationInfo,
        service.updatePumpStationInfo,
      )
    case 6:
      return sending(records[3](draft), service.addGateSationInfo, service.updateGateSationInfo)
    case 7:
    case 8:
      return sending(
        { ...records[4](draft, users), declareChildType },
        service.addPipeMainInfo,
        service.updatePipeMainInfo,
      )
    default:
      return sending({ ...records[1](draft), declareChildType }, service.saveProject, service.updateProject)
  }
}

/** Answers the new declaration's id, which alone tells that it was taken. */
export async function saveDeclaration(kind: DeclareChildType, draft: Draft, users: readonly Option[]) {
  const { data, msg } = await sendingOf(kind, draft, users).save()
  if (!data?.id) throw new RequestFailure(data?.msg || msg || '')
  return data.id
}

export async function updateDeclaration({ id, kind, stored, from }: Edit, draft: Draft, users: readonly Option[]) {
  const { record, update } = sendingOf(kind, draft, users)
  const changed = updateContent(infoTypeOf(kind), record, stored)
  dataOrRefusal(await update({ id, isCompleteType: isCompleteType(from), ...(changed && { updateContent: changed }) }))
  return id
}
