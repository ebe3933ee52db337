import type { Option } from '@/components/form/options'
import type { CompanyDictionary } from '@/net/safeProdService'

const nicknames = new Map([
  ['大型排水设施管理中心', '大排'],
  ['Quenlith检测分公司', '检测'],
])

/** Drops the first word for a kind of company. 'list' leaves a bare "公司"; 'plain' knows no nicknames. */
export function shortName(name: string | undefined, variant: 'list' | 'full' | 'plain' = 'full') {
  const nickname = variant === 'plain' ? undefined : nicknames.get(name ?? '')
  return nickname ?? (name ?? '').replace(variant === 'list' ? /分公司|中心/ : /分公司|中心|公司/, '')
}

/** The companies that the user may choose from. The page begins with the first. */
export function companyOptions(
  { orgList, userOrgClassify }: CompanyDictionary,
  withHeadOffice = false,
): Option<string>[] {
  const listed = (orgList ?? [])
    .filter(({ name }) => withHeadOffice || name !== '公司本部')
    .map(({ id, name }) => ({ code: String(id), label: shortName(name, withHeadOffice ? 'full' : 'list') }))
  return userOrgClassify === 'BB' ? [{ code: '', label: '所有' }, ...listed] : listed
}
