import type { Account } from '../../accounts'
import { dayText } from '../../clock'
import type { Call } from '../../handler'
import { companyIdOf, isOfHeadOffice, ownCompanies } from '../safeProduction/companies'

/** The head office reads the records of all companies, everybody else those of his own. */
export const mayRead = (user: Account, companyId: number) => isOfHeadOffice(user) || companyIdOf(user) === companyId

export const companiesOf = (user: Account) => ownCompanies.filter(({ id }) => mayRead(user, id))

export const isInPeriod = ({ startTime, endTime }: Call['params'], time: number) =>
  (!startTime || dayText(time) >= startTime) && (!endTime || dayText(time) <= endTime)

export const newestFirst = <T extends { time: number }>(records: T[]) =>
  [...records].sort((one, other) => other.time - one.time)
