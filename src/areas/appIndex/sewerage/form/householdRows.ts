/*
 * Describes the household form as data: sections of rows that say which control a field gets, what
 * it is called, whether it is required and when it shows. Small builders make the common rows, and
 * `under` ties detail rows to an answer of "有". The drainage units come in as a function, so that
 * a row asks for the current list whenever its options are read. Choosing a unit writes its place
 * into the form through placeIn. forViewing makes a read-only display of the rows it is given.
 */
import { readOnly, type FormRow } from '@/components/form/formRows'
import type { NearbyUnit } from '@/net/sewerageService'
import {
  contacts,
  documents,
  facilities,
  householdLevels,
  householdTypes,
  identity,
  keysOf,
  placeIn,
  scenePhotos,
  type Document,
  type Facility,
  type HouseholdForm,
} from './householdForm'

type Row = FormRow<HouseholdForm>
type Field = keyof HouseholdForm

/** Stored households spell "黄浦区" like this. */
const districts = ['白云区', '番禺区', '海珠区', '黄浦区', '荔湾区', '花都区', '南沙区', '天河区', '越秀区']
/**
 * formCheck, bodyOf and sentGroups compare with these very words, so a change of spelling has to
 * be made there too.
 */
const noOrYes = ['无', '有']

const text = (field: Field, label: string, asked = label) =>
  ({ as: 'text', field, label, placeholder: `请输入${asked}` }) as const
const radio = (field: Field, label: string, options: string[]) => ({ as: 'radio', field, label, options }) as const
const date = (field: Field, label: string) => ({ as: 'date', field, label, placeholder: '选择日期' }) as const
const own = (field: keyof typeof identity) => ({ ...text(field, identity[field]), required: true })
/**
 * The later `as` and `placeholder` replace those of a text row, while field, label and `required`
 * stay.
 */
const picked = (field: keyof typeof identity) => ({ ...own(field), as: 'select', placeholder: '请选择' }) as const

/** Details that show, and are needed, while a question is answered "有". */
const under = (answer: Field, rows: Row[]) =>
  rows.map((row) => ({ required: true, shown: (form: HouseholdForm) => form[answer] === '有', ...row }) as Row)

const identityRows = (units: () => NearbyUnit[]): Row[] => [
  own('name'),
  { ...picked('sewagetype'), options: householdTypes },
  { ...own('sewagelevel'), as: 'chips', options: householdLevels, clearable: true },
  {
    as: 'select',
    field: 'unitcuuid',
    label: identity.unitname,
    placeholder: '请选择',
    required: true,
    options({ unitcuuid: cuuid, unitname: name }) {
      // The household's unit need not be among the nearby ones. It is then put in front, made from
      // the form's own name and cuuid, so that the select has a label for it.
      const isListed = !name || units().some((unit) => unit.cuuid === cuuid)
      return [...(isListed ? [] : [{ cuuid, name }]), ...units()].map((unit) => ({
        code: unit.cuuid ?? '',
        label: unit.name ?? '',
      }))
    },
    // A found unit overwrites the whole place, with '' for what it lacks. The entry that `options`
    // may have added is not in units(), so choosing it changes nothing.
    changed(form) {
      const unit = units().find(({ cuuid }) => cuuid === form.unitcuuid)
      if (unit) Object.assign(form, placeIn(unit))
    },
  },
  own('districtlead'),
  { ...picked('district'), options: ({ district }) => [...new Set([...districts, district || districts[0]!])] },
  own('street'),
  { as: 'slot', slot: 'address', label: identity.address, required: true },
  own('housenumber'),
]

const facilityRows = (facility: Facility): Row[] => [
  { ...radio(facility, facilities[facility], noOrYes), required: true },
  ...under(facility, [
    ...(facility === 'otherprepro' ? [text('otherpreproname', '设施名称')] : []),
    radio(`${facility}cont`, '运行情况', ['开启', '关闭', '故障', '其他']),
    {
      ...text(`${facility}contOther`, '其他运行情况'),
      required: false,
      // Replaces the condition that `under` sets, and so has to repeat the test for "有". Otherwise
      // a `cont` left at 其他 would keep this row on the screen after the facility became "无".
      shown: (form) => form[facility] === '有' && form[`${facility}cont`] === '其他',
    },
    radio(`${facility}main`, '是否进行养护', ['否', '是']),
    radio(`${facility}record`, '养护记录及台账', noOrYes),
  ]),
]

/**
 * The label keeps its unit, 月用水量（吨）, while the placeholder reads 请输入月用水量.
 */
const contactRows = keysOf(contacts).map((field): Row => ({
  ...text(field, contacts[field], contacts[field].replace('（吨）', '')),
  as: field.endsWith('phone') ? 'phone' : 'text',
}))

/**
 * These fields must match the document details in the form's tables: formCheck asks for each of
 * those, and one without a row here could not be filled in.
 */
const documentDetailRows: Partial<Record<Document, Row[]>> = {
  licensestate: [text('license', '统一社会信用代码')],
  permissionstate: [
    text('permissionno_ps', '许可证编码'),
    radio('permissiontype_ps', '类型', ['重点排水户', '一般排水户']),
    date('permissionstarttime', '发证日期'),
    date('permissionendtime', '有效截止至'),
  ],
  permissionno: [text('permissionno_pw', '许可证编码')],
}

const documentRows = (document: Document): Row[] => [
  radio(document, document === 'sewagegwt' ? '附件(排水户管网图、现场检查表等)' : documents[document], noOrYes),
  ...under(document, [
    ...(documentDetailRows[document] ?? []),
    { as: 'slot', slot: document, label: `${documents[document]}附件`, hint: '*最多上传3个附件' },
  ]),
]

/** A card for each facility, so that its details are not taken for the next one's. */
export const householdSections = (units: () => NearbyUnit[]): { title?: string; rows: Row[] }[] => [
  { title: '基本信息', rows: identityRows(units) },
  ...keysOf(facilities).map((facility, at) => ({ title: at ? undefined : '预处理设施', rows: facilityRows(facility) })),
  { rows: [{ as: 'slot', slot: scenePhotos, label: '现场照片', required: true, hint: '*最多上传9张照片' }] },
  { title: '用水与联系人', rows: contactRows },
  { title: '证照资料', rows: keysOf(documents).flatMap(documentRows) },
  { rows: [{ ...text('remark', '上报说明'), as: 'area' }] },
]

/** A household that is only looked at. Its address needs none of the form's buttons. */
export const forViewing = (rows: Row[]) =>
  readOnly(
    rows.map((row): Row => ('slot' in row && row.slot === 'address' ? { label: row.label, text: 'address' } : row)),
  )
