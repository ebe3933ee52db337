import type { PushContent } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { declarations, messageContentOf, news, pushTypesOf } from './record'

/**
 * For a message that no step has caused: a real declaration of which it could tell. The user of a first sample
 * (`turn` 0) gets a share in the open step, so that he can do what the message asks of him.
 */
export function sampleDeclaration(pushType: number, turn: number, user: Account): PushContent | undefined {
  const ofType = declarations.value.filter(({ kind }) => pushTypesOf(kind).includes(pushType))
  if (!ofType.length) return undefined
  const told = news[pushTypesOf(ofType[0]!.kind).indexOf(pushType)]
  const open = turn === 0 && told !== 'passed' ? ofType.find(({ state }) => state === told) : undefined
  if (open && !open.holders.includes(user.id)) open.holders.push(user.id)
  const declaration = open ?? ofType[turn % ofType.length]!
  return {
    ...messageContentOf(declaration),
    ...(told === 'returned' && { auditOpinion: '负责人电话有误' }),
    ...(told === 'changed' && { updateContent: '现场负责人' }),
  }
}
