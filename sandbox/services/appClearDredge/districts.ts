/*
 * Groups the sub-zones into branches once, at loading, and answers from that list and from the
 * company of the user's department.
 */
import type { Account } from '../../accounts'
import { subZones } from '../../city/places'
import { takes, type Handlers } from '../../handler'
import { companyOfUnit } from '../../organisation'

const option = (name: string) => ({ value: name, label: name })

/**
 * The value built here must equal the company's name, because getAllUserDistrict compares the two;
 * somebody from the head office therefore gets an empty list there.
 */
const branches = [...new Set(subZones.map(({ zone }) => zone))].map((zone) => ({
  ...option(`${zone}区分公司`),
  districts: subZones.filter((part) => part.zone === zone).map(({ name }) => option(name)),
}))

const companyOf = ({ department }: Account) => companyOfUnit(department)

/** The branches with their zones, for filters. The head office sees all of them. */
export const districtServices: Handlers = {
  '/vrek/gwxjAuth/flagUnitAdmin': takes.get(({ user }) => companyOf(user) === '公司本部'),
  '/vrek/gwxjAuth/getAllDistrict': takes.get(() => [...branches, { ...option('大型排水设施管理中心'), districts: [] }]),
  '/vrek/gwxjAuth/getAllUserDistrict': takes.get(({ user }) =>
    branches.filter(({ value }) => value === companyOf(user)),
  ),
}
