import type { UserGroup } from '../../../src/net/safeProdService'
import type { Id } from '../../../src/net/serviceTable'
import { accounts, type Account } from '../../accounts'
import { companies } from '../../organisation'
import { offices, type Office } from './accounts'

const headOfficeId = 100
const contractorId = 700

/** The head office and its branches, without contractors. */
export const ownCompanies = companies
  .map(({ id, name }) => ({ id: Number(id), name }))
  .filter(({ id }) => id !== contractorId)
export const branches = ownCompanies.filter(({ id }) => id !== headOfficeId)

export const companyIdOf = ({ department }: Account) => department - (department % 100)
export const companyName = (companyId: Id) => companies.find(({ id }) => id === Number(companyId))?.name ?? ''
export const isOfHeadOffice = (account: Account) => companyIdOf(account) === headOfficeId

export const userById = (userId: Id) => accounts.value.find(({ id }) => id === String(userId))
export const staffOf = (companyId: Id) => accounts.value.filter((user) => companyIdOf(user) === Number(companyId))

/** A company's people by department, as the pickers of persons take them. */
export const userGroupsOf = (companyId: Id): UserGroup[] =>
  (companies.find(({ id }) => id === Number(companyId))?.children ?? [])
    .map(({ id, name }) => ({
      text: name,
      option: accounts.value
        .filter(({ department }) => department === id)
        .map((user) => ({ userId: user.id, userName: user.name })),
    }))
    .filter(({ option }) => option.length)

/** Who holds an office for a company. Where the company has nobody, the first holder stands in. */
export function officer(office: Office, companyId: Id): Account {
  const holders = accounts.value.filter(({ roles }) => roles.includes(offices[office]))
  return holders.find((user) => companyIdOf(user) === Number(companyId)) ?? holders[0]!
}
