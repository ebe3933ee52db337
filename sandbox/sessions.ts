import { accounts, type Account } from './accounts'
import { newId, remember } from './state'

/** Tokens in force, with the id of the account that each belongs to. */
const sessions = remember(() => new Map<string, string>())

export function startSession(account: Account): string {
  const token = newId()
  sessions.value.set(token, account.id)
  return token
}

export const userOf = (token: string): Account | undefined =>
  accounts.value.find(({ id }) => id === sessions.value.get(token))

export const isOnline = (account: Account) => [...sessions.value.values()].includes(account.id)

/** Ends the sessions of one account, or all of them. */
export function endSessions(loginName?: string) {
  for (const token of [...sessions.value.keys()]) {
    if (!loginName || userOf(token)?.loginName === loginName) sessions.value.delete(token)
  }
}
