import type { BacklogCounts } from '../../../src/areas/appHome/backlogService'
import type { Account } from '../../accounts'
import { takes, type Handlers } from '../../handler'
import { remember } from '../../state'

/** Supplementary surveys are handed in on the web; the sandbox has none. */
const waiting = remember<BacklogCounts>(() => ({
  fixPreSubmitNum: 0,
}))

type Counter = (user: Account) => Partial<BacklogCounts>
const counters: Counter[] = []

/** An area counts its own records that wait for a user. */
export const countInBacklog = (counter: Counter) => void counters.push(counter)

export const backlogServices: Handlers = {
  '/vrek/systemIndex/beDealWithOrderStat': takes.form(({ user }) => ({
    ...waiting.value,
    ...Object.assign({}, ...counters.map((count) => count(user))),
  })),

  '/vrek/systemIndex/chechExternalUnit': takes.get(({ user }) => String(user.external)),
}
