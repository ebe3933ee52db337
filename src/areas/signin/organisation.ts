import { signinState } from './signinState'
import type { TreeNode } from '@/session/userApi'
import { userFacade } from '@/session/userFacade'
import { userStore, type OrgOption } from '@/session/userStore'

/** Loads the organisation, which the whole app needs, and the positions, which a registration asks for. */
export async function getOrgTree() {
  const organisation = userFacade.getOrgTree().then(([root]) => {
    const departments = toOptions(root?.children?.[0]?.children, 'id')
    if (!departments.length) return
    signinState.departments = departments
    userStore.setOrg(departments)
  })
  const positions = userFacade.getDutyTree().then((tree) => {
    if (tree.length) signinState.positions = toOptions(tree, 'name')
  })
  // The request layer has told the user; what was there before stays.
  await Promise.allSettled([organisation, positions])
}

/** A tree of the server as the pickers want it. */
export const toOptions = (nodes: TreeNode[] | null | undefined, value: 'id' | 'name'): OrgOption[] =>
  (nodes ?? []).map((node) => ({
    value: node[value] ?? node.name,
    label: node.name,
    ...(node.children?.length && { children: toOptions(node.children, value) }),
  }))

/** Names of the company and the department that somebody works in; nothing for who is not in the tree. */
export function unitOf(department: string | number, [root]: TreeNode[]): string {
  for (const company of root?.children?.[0]?.children ?? []) {
    const own = company.children?.find(({ id }) => Number(id) === Number(department))
    if (own) return `${company.name} ${own.name}`
  }
  return ''
}
