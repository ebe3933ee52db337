/*
 * Edits the problem, type, time limit, way of dispatch and source of an order. The stored order is
 * unpacked once into a reactive form, with days in place of hours and free texts apart from codes,
 * and `updateOrder` packs it again. Input rows, reading rows and checks share that form, so what
 * is shown and required follows the current choice. A later tab reads the way of dispatch from the
 * order, so this one has to write first.
 */
import { reactive } from 'vue'
import { firstFault, isBlank, type Check, type FormRow } from '@/components/form/formRows'
import { labelOf, sameCode, type Option } from '@/components/form/options'
import type { ViewRow } from '@/components/form/viewRows'
import { groupOptions, listOptions } from '../dictionary'
import { isPlanned } from '../order'
import { isWriting } from './pageTypes'
import { prefixed, type TabContext } from './tab'

/** These codes mean "other": the order then holds a free text in place of the code. */
const otherProblem = 'problemDescribe090'
const otherSource = 'taskSource090'
/** For orders without a limit in days. */
const urgentHours = 6

/**
 * Splits a stored value between a select and its text field. The listed 'patrol' stays a code
 * without text, while the unlisted '被车压裂' gives the `other` code and becomes the text. An empty
 * value counts as listed, so nothing is chosen.
 */
function codeAndText(value: string | undefined, options: Option[], other: string) {
  const isListed = !value || options.some(({ code }) => sameCode(code, value))
  return isListed ? { code: value ?? '', text: '' } : { code: other, text: value }
}

export function createOrderTypeTab({ order, pageType, dict, dictList }: TabContext) {
  const problems = groupOptions(dictList, 'problemDescribe')
  const sources = groupOptions(dictList, 'taskSource')
  const [allTypes, allWays] = [listOptions(dict.orderTypeList), listOptions(dict.dispatchWayList)]
  const isWeb = order.reportClient === 'web'
  // Only the choice is narrowed. The reading rows use the full lists, so a stored type that is not
  // offered keeps its label.
  const types = allTypes.filter(({ label }) => isWeb || label !== '其他工单')
  const ways = allWays.filter(({ label }) => label !== '维管' && (isWeb || label !== '其他'))

  const problem = codeAndText(order.problemDescribe, problems, otherProblem)
  const source = codeAndText(order.taskSource, sources, otherSource)
  const form = reactive({
    problemDescribe: problem.code,
    problemDescribeOther: problem.text,
    orderType: order.orderType ?? '',
    timeLimitDay: (Number(order.timeLimit ?? 0) / 24) as number | '',
    dispatchWay: order.dispatchWay ?? '',
    taskSource: source.code,
    taskSourceOther: source.text,
  })
  type Form = typeof form
  const hasOtherProblem = () => form.problemDescribe === otherProblem
  const hasOtherSource = () => form.taskSource === otherSource

  const required = true
  const rows: FormRow<Form>[] = [
    { label: '问题描述', as: 'select', field: 'problemDescribe', options: problems, required },
    {
      label: '其他问题描述',
      as: 'text',
      field: 'problemDescribeOther',
      placeholder: '请输入其他问题描述',
      shown: hasOtherProblem,
      required,
    },
    { label: '工单类型', as: 'chips', field: 'orderType', options: types, clearable: true, required },
    {
      label: '处理时限',
      as: 'number',
      field: 'timeLimitDay',
      numeric: true,
      lowest: 0,
      unit: '日内处理',
      shown: isPlanned,
      required,
    },
    { label: '派单方式', as: 'chips', field: 'dispatchWay', options: ways, clearable: true, required },
    { label: '任务来源', as: 'select', field: 'taskSource', options: sources, required },
    {
      label: '其他任务来源',
      as: 'text',
      field: 'taskSourceOther',
      placeholder: '请输入其他的任务来源',
      shown: hasOtherSource,
      required,
    },
  ]

  const withText = (label: string, text: string) => (text ? `${label}(${text})` : label)
  // The limit is rounded for display only: 10 hours are 0.41666… days and show as 0.42, while the
  // form keeps the exact value.
  const viewRows: ViewRow<Form>[] = [
    { label: '问题描述', text: () => withText(labelOf(problems, form.problemDescribe), form.problemDescribeOther) },
    { label: '工单类型', text: 'orderType', options: allTypes },
    { label: '处理时限', text: () => Number(Number(form.timeLimitDay).toFixed(2)), unit: '日内处理', shown: isPlanned },
    { label: '派单方式', text: 'dispatchWay', options: allWays },
    { label: '任务来源', text: () => withText(labelOf(sources, form.taskSource), form.taskSourceOther) },
  ]

  // The first check that applies gives the message. An emptied limit has to come before the
  // comparison, because `Number('')` is 0 and would be reported as too low.
  const checks: Check<Form>[] = [
    [() => isBlank(form.problemDescribe), '问题描述不能为空'],
    [() => hasOtherProblem() && isBlank(form.problemDescribeOther), '问题描述-其他描述不能为空'],
    [() => isBlank(form.orderType), '工单类型不能为空'],
    [() => isPlanned(form) && form.timeLimitDay === '', '处理时限不能为空'],
    [() => isPlanned(form) && Number(form.timeLimitDay) <= 0, '处理时限需大于0'],
    [() => isBlank(form.dispatchWay), '派单方式不能为空'],
    [() => isBlank(form.taskSource), '任务来源不能为空'],
    [() => hasOtherSource() && isBlank(form.taskSourceOther), '任务来源-其他任务来源不能为空'],
  ]

  return {
    isEditable: isWriting(pageType),
    form,
    rows,
    viewRows,
    checkData: (prefix = '') => prefixed(prefix, firstFault(checks, form)),
    // Leaving the tab calls this without a check, so unfinished entries reach the working order
    // too.
    updateOrder() {
      order.problemDescribe = hasOtherProblem() ? form.problemDescribeOther : form.problemDescribe
      order.orderType = form.orderType
      // Rounding to four places removes what the division by 24 left behind, so 0.41666… days
      // become 10 hours again. An order that isn't planned gets the 6 hours, whatever the form
      // holds.
      order.timeLimit = isPlanned(form) ? Number((Number(form.timeLimitDay) * 24).toFixed(4)) : urgentHours
      order.dispatchWay = form.dispatchWay
      order.taskSource = hasOtherSource() ? form.taskSourceOther : form.taskSource
    },
  }
}
