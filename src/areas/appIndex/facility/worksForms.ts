import { isBlank } from '@/components/form/formRows'
import type { Id } from '@/net/serviceTable'

/** Gates and pump wells are operated by people, and are described by a form of their own. */

export const other = '其他'
export const worksStates = ['常开', '常闭', '按预警启闭']
export const gateControls = ['手动控制', '自动控制', other]
export const gateUses = ['泄洪', '防潮', '截污', '引水口', other]
export const pumpUses = ['排涝', '提升', '排污']

/** The captions of the fields. "distirct" is the server's spelling. */
export const contactCaptions = {
  watchPerson: '值守人姓名',
  watchPhone: '值守人电话',
  edgePerson: '分公司调度人姓名',
  edgePhone: '分公司调度人电话',
  distirctPerson: '区级调度人姓名',
  distirctPhone: '区级调度人电话',
}
type Contact = keyof typeof contactCaptions
export const contacts = Object.keys(contactCaptions) as Contact[]

export interface WorksForm extends Partial<Record<Contact, string>> {
  name?: string
  state?: string
  sort?: string
  /** How a gate is moved; of a pump well its category. */
  subtype?: string
  subtype_other?: string
  gate_property?: string[]
  gate_property_other?: string
  canalBox?: string
  riverName?: string
  pump_purpost?: string[]
  /** Cubic metres a second. */
  flow?: Id
}

type Lookup = (caption: string) => string | undefined

const contactsFrom = (value: (contact: Contact) => string | undefined) =>
  Object.fromEntries(contacts.map((contact) => [contact, value(contact)])) as Partial<Record<Contact, string>>

export function gateFormOf(value: Lookup): WorksForm {
  const isOwnWord = (choices: string[]) => (text: string) => text === other || !choices.includes(text)
  const control = value('控制类型') ?? ''
  const isOwnControl = isOwnWord(gateControls)(control)
  const uses = (value('闸门用途') ?? '').split(',')
  return {
    name: value('闸门名称'),
    state: value('设施状态'),
    sort: value('类别'),
    subtype: isOwnControl ? other : control,
    subtype_other: isOwnControl ? control : '',
    gate_property: [...new Set(uses.map((use) => (gateUses.includes(use) ? use : other)))],
    // All of them, or the next save would drop some.
    gate_property_other: uses.filter(isOwnWord(gateUses)).join(','),
    canalBox: value('对应渠箱'),
    riverName: value('对应河涌'),
    ...contactsFrom((contact) => value(contactCaptions[contact])),
  }
}

export const pumpFormOf = (value: Lookup): WorksForm => ({
  name: value('名称'),
  state: value('状态'),
  sort: value('管类'),
  subtype: value('窨井类别'),
  pump_purpost: (value('泵井用途') ?? '').split(',').filter(Boolean),
  flow: numberOr(value('流量'), ''),
  ...contactsFrom((contact) => value(contactCaptions[contact])),
})

/** The number in a typed text. */
export function numberOr<T>(text: Id | undefined, empty: T): number | T {
  const number = Number.parseFloat(String(text))
  return Number.isFinite(number) ? number : empty
}

const sharedFields = (form: WorksForm) => ({
  name: form.name,
  sort: form.sort,
  state: form.state,
  ...contactsFrom((contact) => form[contact]),
})

/** A gate as the server takes it: the user's own words stand in the place of 其他. */
export function gateFields(form: WorksForm) {
  const worded =
    (own = '') =>
    (choice?: string) =>
      choice === other ? own.trim() : choice
  return {
    ...sharedFields(form),
    subtype: worded(form.subtype_other)(form.subtype),
    gate_property: (form.gate_property ?? []).map(worded(form.gate_property_other)).join(','),
    canalBox: form.canalBox,
    riverName: form.riverName,
  }
}

export const pumpFields = (form: WorksForm) => ({
  ...sharedFields(form),
  subtype: form.subtype,
  pump_purpost: (form.pump_purpost ?? []).join(','),
  flow: numberOr(form.flow, ''),
})

/** Why an edited gate cannot be saved. Of several reasons the last is told. */
export function gateProblem(form: WorksForm): string | undefined {
  if (form.gate_property?.includes(other) && isBlank(form.gate_property_other)) return '闸门用途-其他不能为空'
  if (form.subtype === other && isBlank(form.subtype_other)) return '控制类型-其他不能为空'
  return isBlank(form.name) ? '闸门名称不能为空' : undefined
}

export const pumpProblem = (form: WorksForm) => (isBlank(form.name) ? '泵井名称不能为空' : undefined)
