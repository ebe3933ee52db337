/*
 * Edits the opinion on a repair: what kind of cover it is, what is to be done and how much, and
 * which photos are asked for. A reactive form is filled from the order once, and `updateOrder`
 * writes it back, composing the `describe` text from the chosen item and its amount. Untouched
 * texts are kept as they came, so that opening the tab alone changes nothing. The reading rows
 * take an order and not the form, so they can show another record, such as the crew's request, as
 * well.
 */
import { computed, reactive } from 'vue'
import type { FormRow } from '@/components/form/formRows'
import { labelOf, sameCode } from '@/components/form/options'
import type { ViewRow } from '@/components/form/viewRows'
import { entriesOf, groupOptions } from '../dictionary'
import { describeText, isOutsourced, latestStep, recordIn, splitCodes, type Order } from '../order'
import { isWriting } from './pageTypes'
import { missingRow, prefixed, type TabContext, type WorkingOrder } from './tab'

const photoFields = { sendOrderImg: '维修前需拍照片', needPhotograph: '施工需拍照片', checkImg: '验收需拍照片' }
type PhotoField = keyof typeof photoFields
const photoEntries = Object.entries(photoFields) as [PhotoField, string][]

/**
 * The order of the codes doesn't count: 'seat,before' matches a choice of before and seat. Copies
 * are sorted because `sort` would rearrange the form's own list.
 */
const sameKinds = (one: string[], other: string[]) => [...one].sort().join() === [...other].sort().join()

/** The amount in a stored text such as "加高_2.5_厘米". */
function amountIn(describe = '') {
  // '修路_1.5_平方米' gives 1.5. The unfilled '修路___平方米' has no digits and gives an empty text, which
  // means not entered.
  const found = /_(\d+(?:\.\d+)?)_/.exec(describe)
  return found ? Number(found[1]) : ('' as const)
}

export function createProcessingOpinionTab({ order, pageType, dictList }: TabContext) {
  // A copy from before the first `updateOrder`. `describe` compares with it, which the working
  // order no longer allows once it has been written to.
  const origin = { ...order }
  const options = (group: string) => groupOptions(dictList, group)
  const entry = (group: string, code: string) => entriesOf(dictList, group).find((one) => sameCode(one.code, code))
  /** The order stores these by name, and the network may know names that the dictionary doesn't. */
  const names = (group: 'facilityType' | 'wellSort') =>
    [...new Set([...options(group).map(({ label }) => label), origin[group] ?? ''])].filter(Boolean)

  const form = reactive({
    facilityType: order.facilityType ?? '',
    wellSort: order.wellSort ?? '',
    coverType: order.coverType ?? '',
    coverBatchNo: order.coverBatchNo ?? '',
    roadType: order.roadType ?? '',
    repairContent: order.repairContent ?? '',
    describeCode: order.describeCode ?? '',
    amount: amountIn(order.describe ?? ''),
    section: order.section ?? '',
    sendOrderImg: splitCodes(order.sendOrderImg),
    needPhotograph: splitCodes(order.needPhotograph),
    checkImg: splitCodes(order.checkImg),
  })

  /** The over-standard item's words around its amount. */
  const demand = computed(() => {
    // A run of underscores is one gap, so '修路___平方米' splits into '修路' and '平方米'. Without a gap the
    // right part is undefined, which marks an item that takes no amount. A name that ends in a gap
    // gives an empty right part and does take one.
    const [describe_left = '', describe_right] = (entry('describe', form.describeCode)?.dictName ?? '').split(/_+/)
    const lowest = form.describeCode === 'describe004' ? 0.1 : 0
    return { describe_left, describe_right, describe_needInput: describe_right !== undefined, lowest }
  })

  function describe() {
    const { describe_left, describe_right, describe_needInput } = demand.value
    const isUntouched =
      sameCode(form.describeCode, origin.describeCode) && form.amount === amountIn(origin.describe ?? '')
    // The dictionary may word the item differently or lack it, and a text composed anew would then
    // look like a change by the user.
    if (isUntouched) return origin.describe ?? ''
    // An amount of 1.5 gives '修路_1.5_平方米', which `amountIn` can read again.
    return describe_needInput ? `${describe_left}_${form.amount}_${describe_right}` : describe_left
  }

  function suggestPhotos() {
    const content = entry('repairContent', form.repairContent)
    // A content without `ext1` suggests nothing and leaves the chosen kinds alone. Otherwise all
    // three lists are replaced, including what the user has picked.
    if (!content?.ext1) return
    form.sendOrderImg = splitCodes(content.ext1)
    form.needPhotograph = splitCodes(content.ext2)
    form.checkImg = splitCodes(content.remark)
  }

  const required = true
  const photoKinds = options('needPhotograph')
  const rows: FormRow<typeof form>[] = [
    {
      label: '设施类别',
      as: 'chips',
      field: 'facilityType',
      options: names('facilityType'),
      clearable: true,
      required,
    },
    { label: '设施类型', as: 'chips', field: 'wellSort', options: names('wellSort'), clearable: true, required },
    { label: '井盖类型', as: 'select', field: 'coverType', options: options('coverType'), required },
    { label: '井盖批号', as: 'slot', slot: 'batch' },
    { label: '路面类型', as: 'chips', field: 'roadType', options: options('roadType'), clearable: true, required },
    {
      label: '维修内容',
      as: 'select',
      field: 'repairContent',
      options: options('repairContent'),
      changed: suggestPhotos,
      required,
    },
    {
      label: '超标准需求或维修量',
      as: 'select',
      field: 'describeCode',
      options: options('describe'),
      clearable: true,
      // An amount belongs to the item it was entered for, so `amountFault` has to ask for it
      // again.
      changed: () => (form.amount = ''),
    },
    { label: '维修量', as: 'slot', slot: 'amount', bare: true, shown: () => demand.value.describe_needInput },
    {
      label: '派单标段',
      as: 'select',
      field: 'section',
      options: options('section'),
      // This reads the working order, so a way chosen in the order type tab counts only once that
      // tab has written it.
      shown: () => isOutsourced(order) && isWriting(pageType),
      required,
    },
    ...photoEntries.map(([field, label]): FormRow<typeof form> => ({
      label,
      as: 'select',
      field,
      options: photoKinds,
      multiple: true,
      required: field === 'sendOrderImg',
    })),
  ]

  const viewRows: ViewRow<Order>[] = [
    { label: '设施类别', text: 'facilityType' },
    { label: '设施类型', text: 'wellSort' },
    { label: '井盖类型', text: 'coverType', options: options('coverType') },
    { label: '井盖批号', text: 'coverBatchNo' },
    { label: '路面类型', text: 'roadType', options: options('roadType') },
    { label: '维修内容', text: 'repairContent', options: options('repairContent') },
    { label: '超标准需求或维修量', text: describeText },
    { label: '派单标段', text: 'section', options: options('section'), shown: isOutsourced },
    ...photoEntries.map(([field, label]) => ({
      label,
      text: (record: Order) => labelOf(photoKinds, splitCodes(record[field])),
    })),
  ]

  function amountFault() {
    if (!demand.value.describe_needInput) return undefined
    if (form.amount === '') return '超标准需求或维修量不能为空'
    // The bound itself passes: 0.1 is enough for `describe004`, and 0.05 is refused.
    return form.amount < demand.value.lowest ? `超标准需求或维修量不能小于${demand.value.lowest}` : undefined
  }

  const requested =
    pageType === 'approvalProcessingOpinion'
      ? recordIn<WorkingOrder>(latestStep(order, { nextStatus: '7' })?.changeData)
      : undefined
  const kindsNow = splitCodes(order.sendOrderImg)
  // With 'before' in the order and 'before,inside' in the request, `inside` is left.
  const addedKinds = splitCodes(requested?.sendOrderImg).filter((code) => !kindsNow.includes(code))

  return {
    isEditable: isWriting(pageType) || pageType === 'editProcessingOpinion',
    form,
    demand,
    rows,
    viewRows,
    /** What the crew asks for, while that waits for approval. */
    requested,
    /** Names the photos that came with it. */
    addedKinds: labelOf(photoKinds, addedKinds) || '新增照片',

    // The amount's row is not marked as required, so it has its own check after the rows.
    checkData: (prefix = '') => prefixed(prefix, missingRow(rows, form) ?? amountFault()),
    updateOrder() {
      const { facilityType, wellSort, coverType, coverBatchNo, roadType, repairContent, describeCode, section } = form
      Object.assign(order, {
        facilityType,
        wellSort,
        coverType,
        coverBatchNo,
        roadType,
        repairContent,
        describeCode,
        section,
      })
      order.describe = describe()
      // Another text empties the photos of these kinds, so the same kinds in another order must not count.
      for (const [field] of photoEntries) {
        // With 'seat,before' stored, picking the same two the other way round leaves that text,
        // while dropping `seat` writes 'before'.
        if (!sameKinds(form[field], splitCodes(order[field]))) order[field] = form[field].join(',')
      }
    },
  }
}
