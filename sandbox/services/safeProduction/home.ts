/*
 * Adds up the home page's counters from functions that other modules register through
 * `countOnHome` while they load, so this module need not know them.
 */
import type { HomeCounters } from '../../../src/net/safeProdService'
import type { Account } from '../../accounts'
import { takes, type Handlers } from '../../handler'

const counts: [keyof HomeCounters, (user: Account) => number][] = []

/** Adds what waits for a user to one of the home's three counters. */
export const countOnHome = (counter: keyof HomeCounters, count: (user: Account) => number) =>
  void counts.push([counter, count])

export const homeServices: Handlers = {
  '/safeProduction/riskEliminateReport/indexPageStatistic': takes.get(({ user }) => {
    // Starts from 0 for each request, as the loop adds to it.
    const counters = { needDisposeNum: 0, needApproveNum: 0, nowDayNoCheckNum: 0 }
    for (const [counter, count] of counts) counters[counter] += count(user)
    return counters
  }),
}
