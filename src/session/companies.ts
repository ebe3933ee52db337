export interface PlaceOption {
  label: string
  value: string
}

/** The administrative districts that each branch serves, and the number of zones (片区) that it has. */
const branches = [
  { name: '中区分公司', districts: ['越秀区', '天河区', '黄埔区'], zones: 4 },
  { name: '东区分公司', districts: ['天河区', '黄埔区'], zones: 4 },
  { name: '南区分公司', districts: ['海珠区', '番禺区'], zones: 4 },
  { name: '西区分公司', districts: ['白云区', '越秀区', '荔湾区'], zones: 4 },
  { name: '北区分公司', districts: ['白云区'], zones: 4 },
]

/** These work in the whole city. */
const cityWide = ['公司本部', '大型排水设施管理中心', 'Quenlith检测分公司']
const branchesOf = (company: string) => branches.filter(({ name }) => name === company || cityWide.includes(company))

/** Each name once, though branches share districts. */
const options = (names: string[]): PlaceOption[] => [...new Set(names)].map((name) => ({ label: name, value: name }))

export const districtsOf = (company: string) => options(branchesOf(company).flatMap(({ districts }) => districts))

/** Every branch counts its zones from 1, so their names begin with the branch's: "南区片区1". */
export const zonesOf = (company: string) =>
  options(
    branchesOf(company).flatMap(({ name, zones }) =>
      Array.from({ length: zones }, (_, index) => `${name.replace('分公司', '')}片区${index + 1}`),
    ),
  )
