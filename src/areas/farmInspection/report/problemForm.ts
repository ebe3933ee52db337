/*
 * Holds the form of a problem report: its first values, its rows in three sections, its check and
 * the request it becomes. The way of dealing and the report type steer all of it through
 * `handlesItself` and `passesOn`, which decide both which rows are shown and which operation
 * `problemRequest` names. `problemFault` goes through the form from the top and should be asked
 * first, since `problemRequest` checks nothing itself. The offered choices come from `farmStore`,
 * so they depend on what is loaded there.
 */
import { firstMissing, isBlank, type FormRow } from '@/components/form/formRows'
import { childOptions, dictOptions, entryOptions, farmStore } from '../farmStore'
import type { PickedFacility } from '../map/pickedFacility'
import { findHandler } from '../orders/orderRules'
import { idsOf, inputGroup, photoFault } from '../photos/farmUpload'
import { facilityFields, facilityForm, regionRows } from './region'

export function newProblemForm(facility: PickedFacility, { reportType = '巡检问题' }: { reportType?: string } = {}) {
  // A type that the dictionary does not offer would match no chip, so the field starts blank and
  // the user has to choose.
  const isOffered = farmStore.getReportProblemType().some(({ value }) => value === facility.facilityType)
  return {
    ...facilityForm(facility),
    reportType,
    picList: [inputGroup('nwOnSitePic')],
    urgencyLevel: '',
    address: facility.facilityInfo.addr ?? '',
    /** The road. */
    load: facility.facilityInfo.lane_way ?? '',
    facilityType: isOffered ? facility.facilityType : '',
    problemType: [] as string[],
    problemTypeOther: '',
    problemClassify: '',
    problemRemark: '',
    problemDesc: '',
    dealWay: '',
    handlePicList: [inputGroup('nwHandlePic')],
    dealDesc: '',
    dealUser: '',
    handleSuggestion: '',
    isMsgNotice: true,
  }
}
export type ProblemForm = ReturnType<typeof newProblemForm>

/** Handlers pass a problem to nobody. While it is not known, the choice of a next one tells why. */
const mayPassOn = () => Object.keys(farmStore.getNextDispatchUser() ?? { unknown: [] }).length > 0

const handlesItself = ({ dealWay }: ProblemForm) => dealWay === '自行处理'
/**
 * An assessment (考核问题) is never passed on, even when it is to be reported, so it needs no next
 * handler.
 */
const passesOn = ({ dealWay, reportType }: ProblemForm) => dealWay === '上报问题' && reportType !== '考核问题'
/**
 * This and `hasRoad` ask the facility and not the form's own field. Otherwise the input would turn
 * into plain text as soon as the user typed a first character.
 */
const hasAddress = ({ facility }: ProblemForm) => Boolean(facility.facilityInfo.addr)
const hasRoad = ({ facility }: ProblemForm) => Boolean(facility.facilityInfo.lane_way)
const hasType = ({ facilityType }: ProblemForm) => Boolean(facilityType)

const placeRows: FormRow<ProblemForm>[] = [
  { label: '现场照片', as: 'slot', slot: 'picList', bare: true },
  { label: '紧急程度', as: 'chips', field: 'urgencyLevel', required: true, options: () => dictOptions('紧急程度') },
  { label: '设施点', text: ({ facility }) => facility.facilityName },
  { label: '地址', text: 'address', shown: hasAddress },
  { label: '地址', as: 'text', field: 'address', shown: (form) => !hasAddress(form) },
  { label: '所在道路', text: 'load', shown: hasRoad },
  { label: '所在道路', as: 'text', field: 'load', required: true, shown: (form) => !hasRoad(form) },
  ...regionRows<ProblemForm>(),
]

const problemRows: FormRow<ProblemForm>[] = [
  {
    label: '设施类型',
    as: 'chips',
    field: 'facilityType',
    required: true,
    options: () => entryOptions(farmStore.getReportProblemType()),
    // The problem types belong to the facility type, so those chosen under the former one would no
    // longer be among the options.
    changed: (form) => (form.problemType = []),
  },
  {
    label: '问题类型',
    as: 'chips',
    field: 'problemType',
    multiple: true,
    columns: 2,
    // Either a chosen type or a typed one will do: the chips are only required while the other
    // field is blank.
    required: (form) => isBlank(form.problemTypeOther),
    shown: hasType,
    options: (form) => childOptions(farmStore.getReportProblemType(), form.facilityType),
  },
  { label: '其他问题类型', as: 'text', field: 'problemTypeOther', placeholder: '其他', shown: hasType },
  { label: '问题分类', as: 'chips', field: 'problemClassify', required: true, options: () => dictOptions('问题分类') },
  {
    label: '备注',
    as: 'text',
    field: 'problemRemark',
    placeholder: '备注',
    // Hiding the row keeps what was typed in it; `problemRequest` therefore sends the remark only
    // under this same condition.
    shown: (form) => form.problemClassify === '其他',
  },
  { label: '问题描述', as: 'area', field: 'problemDesc', required: true },
]

const dealRows: FormRow<ProblemForm>[] = [
  {
    label: '处理方式',
    as: 'chips',
    field: 'dealWay',
    required: true,
    // With no handler groups at all, dealing with it oneself is the only choice. Groups that are
    // not loaded yet do not narrow it.
    options: () => (mayPassOn() ? dictOptions('处理方式') : ['自行处理']),
  },
  { label: '处理图片', as: 'slot', slot: 'handlePicList', bare: true, shown: handlesItself },
  { label: '处理描述', as: 'area', field: 'dealDesc', required: true, shown: handlesItself },
  { label: '下一环处理人', as: 'slot', slot: 'dealUser', bare: true, shown: passesOn },
  { label: '处理意见', as: 'area', field: 'handleSuggestion', required: true, shown: passesOn },
  { label: '短信通知', as: 'slot', slot: 'isMsgNotice', bare: true, shown: passesOn },
]

export const sections = [placeRows, problemRows, dealRows]

/**
 * Answers undefined when nothing is missing, which lets `problemFault` go on to its next check
 * with `??`.
 */
function missingIn(rows: FormRow<ProblemForm>[], form: ProblemForm) {
  const row = firstMissing(rows, form)
  return row && `请把${row.label}填写完毕`
}

/** The first thing that is missing, from the top of the form. */
export const problemFault = (form: ProblemForm) =>
  photoFault(form.picList) ??
  missingIn([...placeRows, ...problemRows], form) ??
  (handlesItself(form) ? photoFault(form.handlePicList) : undefined) ??
  (passesOn(form) && !findHandler(farmStore.getNextDispatchUser(), form.townStreet, form.dealUser)
    ? '请选择下一环处理人'
    : undefined) ??
  missingIn(dealRows, form)

/** Which operation takes the report, and its fields. What was typed for another way of dealing stays behind. */
export function problemRequest(form: ProblemForm) {
  // The typed type is trimmed and then dropped if empty. 填料堵塞 chosen and " 异味 " typed give
  // 填料堵塞、异味; with nothing typed there is no trailing 、.
  const types = [...form.problemType, form.problemTypeOther.trim()].filter(Boolean)
  const fields = {
    ...facilityFields(form),
    'nwxjFacility.facilityType': form.facilityType,
    'nwxjFacility.address': form.address.trim(),
    'nwxjFacility.belongRoadName': form.load.trim(),
    'problemImport.reportType': form.reportType,
    'problemImport.emergencyLevel': form.urgencyLevel,
    'problemImport.problemClassification': types.join('、'),
    'problemImport.problemCategory': form.problemClassify,
    'problemImport.problemRemark': form.problemClassify === '其他' ? form.problemRemark : '',
    'problemImport.problemDescription': form.problemDesc,
    'problemImport.handleType': form.dealWay,
    onSitePic: idsOf(form.picList),
  }
  // Tested first, so an assessment that is dealt with on the spot also goes out with its handling.
  if (handlesItself(form)) {
    const handling = { handleDescription: form.dealDesc, handlePic: idsOf(form.handlePicList) }
    return { key: 'problemImportAndHandle', fields: { ...fields, ...handling } } as const
  }
  // Reached by an assessment that is reported: the request then leaves out the handler, the
  // suggestion and the text message choice.
  if (!passesOn(form)) return { key: 'problemCheckImport', fields } as const
  // `dealUser` is sent as an id. That it belongs to a handler open to the form's town is checked
  // in `problemFault`, not here.
  const { dealUser: nextHandleUserId, handleSuggestion, isMsgNotice } = form
  return {
    key: 'problemImportAndDispatch',
    fields: { ...fields, nextHandleUserId, handleSuggestion, isMsgNotice },
  } as const
}
