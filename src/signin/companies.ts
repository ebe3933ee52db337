export interface PlaceOption {
  label: string
  value: string
}

/** The city's districts and the zones (片区) into which each branch divides its own. */
const branches: Record<string, { districts: string[]; zones: string[] }> = {
  中区分公司: { districts: ['越秀区', '荔湾区'], zones: ['越秀片区', '荔湾片区'] },
  东区分公司: { districts: ['天河区', '黄埔区'], zones: ['天河片区', '黄埔片区'] },
  南区分公司: { districts: ['海珠区', '番禺区'], zones: ['海珠片区', '番禺片区'] },
  西区分公司: { districts: ['南沙区'], zones: ['南沙片区'] },
  北区分公司: { districts: ['白云区', '花都区'], zones: ['白云片区', '花都片区'] },
}

/** The head office works in the whole city. */
const headOffice = '公司本部'

const options = (company: string, kind: 'districts' | 'zones'): PlaceOption[] => {
  const names = company === headOffice ? Object.values(branches).flatMap((b) => b[kind]) : (branches[company]?.[kind] ?? [])
  return names.map((name) => ({ label: name, value: name }))
}

export const districtsOf = (company: string) => options(company, 'districts')
export const zonesOf = (company: string) => options(company, 'zones')
