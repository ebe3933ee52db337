/** A node of the trees from which a person chooses a unit and a position. */
export interface OrganisationNode {
  id: number | string
  name: string
  children?: OrganisationNode[]
}

/** The departments of a company are numbered behind its own id: 200 has 201, 202 and so on. */
const company = (id: number, name: string, departments: string[]): OrganisationNode => ({
  id,
  name,
  children: departments.map((department, at) => ({ id: id + at + 1, name: department })),
})

const branchDepartments = ['分公司领导', '巡查班', '清疏班', '综合部']

export const companies: OrganisationNode[] = [
  company(100, '公司本部', ['总调度中心', '工程部', '营运部', '安全部']),
  company(200, '中区分公司', branchDepartments),
  company(300, '东区分公司', branchDepartments),
  company(400, '南区分公司', branchDepartments),
  company(500, '西区分公司', branchDepartments),
  company(600, '北区分公司', branchDepartments),
  company(700, '安渠市政工程有限公司', ['清疏施工队', '井盖施工队']),
]

/** Company and department, as a person would choose them. */
export function unitName(department: number): string {
  const own = companies.find(({ children }) => children!.some(({ id }) => id === department))
  return own ? `${own.name} / ${own.children!.find(({ id }) => id === department)!.name}` : ''
}

/** The name of the company that a department belongs to. */
export const companyOfUnit = (department: number) => unitName(department).split(' / ')[0]!

export const organisationTree: OrganisationNode[] = [
  { id: 1, name: '组织架构', children: [{ id: 2, name: '排水公司', children: companies }] },
]

const positions = (id: string, name: string, names: string[]): OrganisationNode => ({
  id,
  name,
  children: names.map((position, at) => ({ id: `${id}${at + 1}`, name: position })),
})

export const positionTree: OrganisationNode[] = [
  positions('b', '公司本部', ['总调度', '工程师', '安全主任']),
  positions('f', '分公司', ['分公司/经理', '分公司/片区负责人', '分公司/巡查员', '分公司/清疏员']),
  positions('w', '外部单位', ['施工班长', '施工人员']),
]
