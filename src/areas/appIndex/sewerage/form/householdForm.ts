/*
 * Names the fields, labels and rules of a drainage household's form, and converts between the
 * stored record and the form. The label tables at the top drive the rest: the list of fields is
 * built from their keys, and emptyForm, formOf and bodyOf walk that list. formOf reads the stored
 * record into strings, bodyOf turns the form into the body of a save. formCheck names the first
 * gap, and sentGroups tells which attachments go along. Nothing here keeps state between calls.
 */
import { isBlank } from '@/components/form/formRows'
import type { NearbyUnit, SewageUser, SewageUserBody } from '@/net/sewerageService'

export const householdLevels = ['一级排水户', '二级排水户']
export const householdTypes = [
  ...['工业类', '餐饮类', '建筑类', '医疗类', '农贸市场类', '畜禽养殖类', '机关事业单位类'],
  ...['汽修机洗类', '洗涤类', '垃圾收集处理类', '综合商业类', '居民类', '其他类'],
]

/** What must always be filled in, in the order in which it is checked. */
export const identity = {
  name: '排水户名称',
  sewagetype: '排水户类别',
  sewagelevel: '排水户级别',
  unitname: '所在排水单元',
  districtlead: '监管责任人',
  district: '行政区域',
  street: '所在街道',
  address: '详细地址',
  housenumber: '门牌号',
}

/** Pre-treatment facilities. The fields of their details are named after them. */
export const facilities = {
  separationtank: '隔油池',
  grille: '格栅',
  desilter: '沉淀池',
  otherprepro: '其他预处理设施',
}
export type Facility = keyof typeof facilities
const facilityDetails = { cont: '运行情况', main: '是否进行养护', record: '养护记录及台账' }

export const contacts = {
  gscode: '水表号',
  usewaterbymonth: '月用水量（吨）',
  streetresponserriver: '河长或镇街负责人',
  streetresponserriverphone: '联系方式',
  property: '产权人姓名',
  propertyphone: '产权人联系电话',
  manage: '经营人姓名',
  managephone: '经营人联系电话',
  legal: '法人姓名',
  legalphone: '法人联系电话',
}

/** A document's field is also the business type of its attachments. */
export const documents = {
  sewagegwt: '排水户管网图、现场检查表等',
  sewageregister: '排水户登记表',
  licensestate: '工商营业执照',
  auditopinion: '接驳意见核准书',
  permissionstate: '排水许可证',
  permissionno: '排污许可证',
}
export type Document = keyof typeof documents
const documentDetails = {
  licensestate: { license: '统一社会信用代码' },
  permissionstate: {
    permissionno_ps: '排水许可证编码',
    permissiontype_ps: '排水许可证类型',
    permissionstarttime: '排水许可证发证日期',
    permissionendtime: '排水许可证截止日期',
  },
  permissionno: { permissionno_pw: '排污许可证编码' },
}
type DocumentDetail = {
  [D in keyof typeof documentDetails]: keyof (typeof documentDetails)[D]
}[keyof typeof documentDetails]

type Field =
  | keyof typeof identity
  | keyof typeof contacts
  | `${Facility}${'' | keyof typeof facilityDetails}`
  | Document
  | DocumentDetail
  | ('cuuid' | 'unitcuuid' | 'otherpreproname' | 'remark')

/** A field that the stored household lacks stays undefined, and is not sent. */
export type HouseholdForm = Partial<Record<Field | `${Facility}contOther`, string>>

export const scenePhotos = 'suScenePicture'
/**
 * The scene photos have no answer "有" or "无" in the form, which is why formCheck and sentGroups
 * treat them apart from the documents.
 */
export type FileGroup = typeof scenePhotos | Document

export const keysOf = <K extends string>(record: Record<K, unknown>) => Object.keys(record) as K[]
export const fileGroups: FileGroup[] = [scenePhotos, ...keysOf(documents)]

/** The fields that the answer "有" asks for, with their names in a message. */
function detailsOf(answer: Facility | Document): [Field, string][] {
  // No key stands in both tables, so `in` tells the two kinds of answer apart. A document without
  // details, such as auditopinion, gives an empty list.
  if (answer in documents) {
    return Object.entries(documentDetails[answer as keyof typeof documentDetails] ?? {}) as [Field, string][]
  }
  // The ends are appended to the answer: for otherprepro, `name` gives the field otherpreproname,
  // called 其他预处理设施名称 in a message. Spreading `false` adds nothing, so the other facilities have no
  // such field.
  const details = { ...(answer === 'otherprepro' && { name: '名称' }), ...facilityDetails }
  return Object.entries(details).map(([end, name]) => [(answer + end) as Field, facilities[answer as Facility] + name])
}

const answers = [...keysOf(facilities), ...keysOf(documents)]
/** Fields that make sense only together. */
export const fieldGroups: Field[][] = [
  ['unitname', 'unitcuuid'],
  ...answers.map((answer) => [answer, ...detailsOf(answer).map(([field]) => field)]),
]

/**
 * The fields that are read and sent under their own names. The `contOther` ones are left out,
 * because formOf unpacks them from the `cont` value and bodyOf packs them back into it.
 */
const fields: Field[] = [
  ...(['cuuid', 'unitcuuid', 'remark'] as const),
  ...keysOf(identity),
  ...keysOf(contacts),
  ...answers.flatMap((answer) => [answer, ...detailsOf(answer).map(([field]) => field)]),
]

/**
 * Each listed field starts as '' and not as undefined, so that bodyOf puts them all into the body
 * of a new household.
 */
export const emptyForm = (): HouseholdForm => Object.fromEntries(fields.map((field) => [field, '']))

export function formOf(stored: SewageUser): HouseholdForm {
  const form: HouseholdForm = {}
  for (const field of fields) {
    const value = stored[field.toUpperCase() as Uppercase<string>]
    // A stored null becomes '', while a key that is absent leaves the field out of the form.
    if (value !== undefined) form[field] = String(value ?? '')
  }
  for (const facility of keysOf(facilities)) {
    // 其他（雨天停用） gives 雨天停用, and so does the same text without its closing bracket. A plain 其他 has
    // no opening bracket, does not match and stays as it is.
    const packed = /其他（(.*?)）?$/s.exec(form[`${facility}cont`] ?? '')
    if (!packed) continue
    form[`${facility}cont`] = '其他'
    form[`${facility}contOther`] = packed[1]
  }
  return form
}

/** A drainage unit that is known before the form opens. */
export type UnitRow = Partial<Record<'unitName' | 'unitCuuid' | 'pzName' | 'district' | 'street' | 'address', string>>

/**
 * Gives a row the names that placeIn reads, so that one function serves both sources.
 */
export const unitOfRow = ({ unitName, unitCuuid, pzName, district, street, address }: UnitRow): NearbyUnit => ({
  name: unitName,
  cuuid: unitCuuid,
  districtlead: pzName,
  swjdistrict: district,
  swjstreet: street,
  swjaddress: address,
})

/** What a household takes over from its drainage unit. */
export const placeIn = (unit: NearbyUnit) => ({
  unitname: unit.name ?? '',
  unitcuuid: unit.cuuid ?? '',
  districtlead: unit.districtlead ?? '',
  district: unit.swjdistrict ?? '',
  street: unit.swjstreet ?? '',
  address: unit.swjaddress ?? '',
})

/** The name of the first thing that is missing. */
export function formCheck(form: HouseholdForm, files: Record<FileGroup, unknown[]>): string | undefined {
  const blank = (named: [string, string][]) =>
    named.filter(([field]) => isBlank(form[field as Field])).map(([, name]) => name)
  const present = <A extends Field>(all: Record<A, string>) => keysOf(all).filter((answer) => form[answer] === '有')
  // The order of the spreads is the order of the checks, and with nothing missing the first entry
  // is undefined. An unanswered facility is a gap, an unanswered document is not. If grille is "有"
  // and only grillemain is blank, the result is 格栅是否进行养护.
  return [
    ...blank(Object.entries({ ...identity, ...facilities })),
    ...blank(present(facilities).flatMap(detailsOf)),
    ...(files[scenePhotos].length ? [] : ['现场照片']),
    ...present(documents).flatMap((document) => [
      ...blank(detailsOf(document)),
      ...(files[document].length ? [] : [`${documents[document]}附件`]),
    ]),
  ][0]
}

/** The attachments of a document that is answered "无" are not sent. */
export const sentGroups = (form: HouseholdForm) =>
  fileGroups.filter((group) => group === scenePhotos || form[group] !== '无')

export function bodyOf(form: HouseholdForm): SewageUserBody {
  const body: SewageUserBody = {}
  for (const field of fields) if (form[field] !== undefined) body[field] = form[field]
  for (const facility of keysOf(facilities)) {
    // Without an addition this still writes the brackets, 其他（）, which formOf reads back as an
    // empty text.
    if (form[`${facility}cont`] === '其他') body[`${facility}cont`] = `其他（${form[`${facility}contOther`] ?? ''}）`
  }
  // Has to come after the loops above, because it overwrites what they put in. Details filled in
  // before the answer became "无" go out as ''.
  for (const answer of answers) {
    if (form[answer] === '无') for (const [field] of detailsOf(answer)) body[field] = ''
  }
  return body
}
