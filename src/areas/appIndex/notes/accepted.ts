import { RequestFailure, type ServiceReply } from '@/net/requestLayer'

/** The data of a reply that may be a refusal, which fails like a broken exchange. */
export function accepted<T>(reply: ServiceReply<T>): T | undefined {
  if (!reply.success) throw new RequestFailure(reply.msg ?? '', { reply })
  return reply.data
}
