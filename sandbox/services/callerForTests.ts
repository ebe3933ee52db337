import { findAccount } from '../accounts'
import { answer } from '../answer'
import { startSession } from '../sessions'

/** Somebody who asks the servers, as the app does: with what stands in the address, and what in the body. */
export function as(loginName: string) {
  const token = startSession(findAccount(loginName)!)
  return async (path: string, query: object = {}, fields: object = {}, files: File[] = []) => {
    const call = { path, params: { ...query, ...fields }, query: { ...query }, fields: { ...fields }, files, token }
    return JSON.parse(String((await answer(call)).body))
  }
}
