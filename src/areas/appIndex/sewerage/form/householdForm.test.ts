/*
 * Checks the form of a household on its way to the service and back: which missing entry is named,
 * what the body holds, and which groups of files go along. Each case starts from one complete form
 * and changes a few fields, so a result can be traced to them. `readBack` closes the circle by
 * turning a sent body into a record that `formOf` can read.
 */
import { describe, expect, it } from 'vitest'
import type { SewageUser } from '@/net/sewerageService'
import { bodyOf, emptyForm, fileGroups, formCheck, formOf, identity, sentGroups } from './householdForm'
import type { FileGroup, HouseholdForm } from './householdForm'

/**
 * The four facilities are answered 无, so none of them asks for details; with a site photo this
 * form lacks nothing.
 */
const complete: HouseholdForm = {
  ...emptyForm(),
  ...identity,
  ...{ separationtank: '无', grille: '无', desilter: '无', otherprepro: '无' },
}
const filesIn = (...groups: string[]) =>
  Object.fromEntries(fileGroups.map((group) => [group, groups.includes(group) ? [1] : []])) as Record<
    FileGroup,
    number[]
  >
/**
 * Records have their field names in capitals, bodies in small letters: `desilter` comes back as
 * `DESILTER`.
 */
const readBack = (body: object) =>
  Object.fromEntries(Object.entries(body).map(([field, value]) => [field.toUpperCase(), value])) as SewageUser

describe('the check of a household', () => {
  // One label is answered at a time. With `licensestate` 有 the code is missing first; once
  // `license` is filled, the attachment is.
  it.each<[HouseholdForm, string | undefined]>([
    [{}, undefined],
    [{ sewagelevel: '', name: '' }, '排水户名称'],
    [{ separationtank: '有', desilter: '' }, '沉淀池'],
    [{ grille: '有', grillecont: '其他' }, '格栅是否进行养护'],
    [{ otherprepro: '有' }, '其他预处理设施名称'],
    [{ licensestate: '有' }, '统一社会信用代码'],
    [{ licensestate: '有', license: '91', permissionno: '有' }, '工商营业执照附件'],
    [{ permissionstate: '有', permissionno_ps: 'P1' }, '排水许可证类型'],
    [{ sewagegwt: '有' }, '排水户管网图、现场检查表等附件'],
  ])('%o lacks %s', (fields, missing) => {
    expect(formCheck({ ...complete, ...fields }, filesIn('suScenePicture'))).toBe(missing)
  })

  it('asks for a photo before any document', () => {
    // The licence code is missing here as well, but the photo is named.
    expect(formCheck({ ...complete, licensestate: '有' }, filesIn())).toBe('现场照片')
  })
})

describe('what is sent', () => {
  // The first text has brackets of its own, so 其他（检修（停用）） must lose just the outer pair when read.
  // The empty text travels as 其他（） and comes back empty.
  it.each(['检修（停用）', ''])('packs the running state "其他" with "%s", and reads it back', (text) => {
    const body = bodyOf({ ...complete, desilter: '有', desiltercont: '其他', desiltercontOther: text })
    expect(body.desiltercont).toBe(`其他（${text}）`)
    expect(body).not.toHaveProperty('desiltercontOther')
    expect(formOf(readBack(body))).toMatchObject({ desiltercont: '其他', desiltercontOther: text })
  })

  it('empties the details of an answer "无", and leaves them in the form', () => {
    const form = {
      ...complete,
      grillecont: '其他',
      otherpreproname: '滤池',
      permissionstate: '无',
      permissionno_ps: 'P1',
    }
    expect(bodyOf(form)).toMatchObject({ grillecont: '', otherpreproname: '', permissionno_ps: '' })
    // The body is a separate object, so P1 is still in the form should the answer change again.
    expect(form.permissionno_ps).toBe('P1')
    expect(sentGroups(form)).toEqual(fileGroups.filter((group) => group !== 'permissionstate'))
  })

  it('sends null as an empty text, and nothing for a field that the household never had', () => {
    // `x` is no field of the form and is dropped. `toEqual` passes over undefined values, so
    // untouched fields may be undefined but not empty texts.
    expect(bodyOf(formOf(readBack({ cuuid: 'A', gscode: null, x: 1 })))).toEqual({ cuuid: 'A', gscode: '' })
  })
})
