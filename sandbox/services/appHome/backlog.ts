import type { BacklogCounts } from '../../../src/areas/appHome/backlogService'
import type { Account } from '../../accounts'
import { takes, type Handlers } from '../../handler'

type Counter = (user: Account) => Partial<BacklogCounts>
const counters: Counter[] = []

/** An area counts its own records that wait for a user. */
export const countInBacklog = (counter: Counter) => void counters.push(counter)

export const backlogServices: Handlers = {
  '/vrek/systemIndex/beDealWithOrderStat': takes.form(({ user }) => ({
    // Supplementary surveys are handed in on the web; the sandbox has none.
    fixPreSubmitNum: 0,
    ...Object.assign({}, ...counters.map((count) => count(user))),
  })),

  '/vrek/systemIndex/chechExternalUnit': takes.get(({ user }) => String(user.external)),
}
