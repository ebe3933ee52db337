/*
 * Describes the fields of an order's page as data: `formRowsOf` gives those that can be edited in
 * a page state, and `viewRowsOf` takes the result and gives the rest as read-only rows. The two
 * are matched by label alone, so a field keeps one label in both lists. Rows that creating and
 * assigning have in common are constants here, and each state spreads `required` over them where
 * it needs to.
 */
import type { FormRow } from '@/components/form/formRows'
import type { Options } from '@/components/form/options'
import type { ViewRow } from '@/components/form/viewRows'
import type { Basic } from './orderInfo'
import { handlerOf, statueName, toneOf, type PageState, type Viewer } from './status'

type Row = FormRow<Basic>

/**
 * `satisfies` checks the row but keeps its narrow type, so that callers can spread it and add
 * `required`.
 */
const several = (label: string, field: 'dsize' | 'sort' | 'dredgingWay', options: string[], placeholder = label) =>
  ({ label, as: 'select', field, options, placeholder, multiple: true }) satisfies Row
/**
 * `options` may be a function, as for teams and leaders, whose choices are not fixed here.
 */
const one = (label: string, field: keyof Basic, options: Options | (() => Options)) =>
  ({ label, as: 'select', field, options, placeholder: label }) satisfies Row

/**
 * The label carries the unit because it has to equal the one in `viewRowsOf`; the placeholder goes
 * without it.
 */
const dsize = several('管径(mm)', 'dsize', ['DN300', 'DN500', 'DN800', 'DN1200', 'DN2000'], '管径')
const sort = several('管道属性', 'sort', ['雨水', '污水', '雨污合流'])
const dredgingWay = several('清疏方式', 'dredgingWay', ['高压水冲车', '抓斗车', '吸污车', '清洗吸污车', '人工清疏'])
const desiltWay = one('工单类型', 'desiltWay', ['常规按频率清疏', '摸查积淤超标', '应急单'])
const dates: Row[] = [
  { label: '预计开始时间', as: 'date', field: 'planStartTime' },
  { label: '预计完成时间', as: 'date', field: 'planEndTime' },
]
/**
 * Optional while assigning, required while creating, where the spread adds that.
 */
const siltation: Row = {
  label: '淤积程度',
  as: 'chips',
  field: 'siltationDegree',
  options: ['大于1/5', '大于1/2', '满管'],
  columns: 3,
}
/**
 * The codes are the stored texts, '0' for no and '1' for yes. `infoOf` starts with '1', and the
 * read-only row turns the code into a number to choose its word.
 */
const access: Row = { label: '清疏车辆是否可以进入', as: 'switch', field: 'isQsCarInto', codes: ['0', '1'] }

/** What can be filled in. */
export function formRowsOf(
  state: PageState,
  offered: { teams: () => Options; leaders: () => Options },
  hasType: boolean,
): Row[] {
  // With a type already given, its row is left out here, and `viewRowsOf` therefore shows it as
  // text.
  if (state === 'assign') {
    return [
      // An order may be submitted without its type, but not assigned.
      ...(hasType ? [] : [{ ...desiltWay, required: true }]),
      { ...one('清疏队伍', 'team', offered.teams), required: true },
      { ...one('负责班长', 'teamLeaderId', offered.leaders), labelField: 'teamLeader' as const, required: true },
      { ...dredgingWay, required: true },
      ...dates,
      siltation,
      access,
    ]
  }
  // The other states edit nothing through these rows, so with an empty form `viewRowsOf` drops
  // none of its own.
  if (state !== 'create') return []
  return [
    { ...dsize, required: true },
    { ...sort, required: true },
    { label: '路段名称', as: 'text', field: 'roadName', required: true },
    { label: '道路起点', as: 'text', field: 'roadStartName', required: true },
    { label: '道路终点', as: 'text', field: 'roadEndName', required: true },
    { ...siltation, required: true } as Row,
    access,
    { label: '工单其余信息（选填）', as: 'heading' },
    desiltWay,
    one('养护类型', 'maintainType', ['主管', '渠箱', '支管收水口']),
    dredgingWay,
    ...dates,
    { label: '工单备注', as: 'area', field: 'remark', placeholder: '请输入工单备注' },
  ]
}

/** What is only read: all that `form` does not offer. */
export function viewRowsOf(state: PageState, user: Viewer, form: Row[]): ViewRow<Basic>[] {
  // While an order is being created nobody has been given it, so its crew and leader are not
  // shown. While it is being assigned the form holds both, and the filter below takes them out.
  const isAssigned = () => state !== 'create'
  const rows: ViewRow<Basic>[] = [
    { label: '工单状态', text: statueName, tone: toneOf },
    { label: '当前处理人', text: (order) => handlerOf(order, user) },
    {
      label: '审批意见',
      text: 'auditResultRemark',
      slot: 'opinion',
      // Hides the row for as long as no opinion has been written.
      shown: (order) => Boolean(order.auditResultRemark),
    },
    { label: '计划编号', text: 'planCode' },
    { label: '工单编号', text: 'reportCode' },
    { label: '所属行政区', text: 'districtName' },
    { label: '所属片区', text: 'region' },
    { label: '管径(mm)', text: 'dsize' },
    { label: '管道属性', text: 'sort' },
    { label: '路段名称', text: 'roadName' },
    { label: '工单类型', text: 'desiltWay' },
    { label: '养护类型', text: 'maintainType' },
    { label: '清疏队伍', text: 'team', shown: isAssigned },
    { label: '负责班长', text: 'teamLeader', shown: isAssigned },
    { label: '清疏方式', text: 'dredgingWay' },
    { label: '预计开始时间', text: 'planStartTime' },
    { label: '预计完成时间', text: 'planEndTime' },
    { label: '工单备注', text: 'remark' },
    { label: '实际开始时间', text: 'startTime' },
    { label: '实际完成时间', text: 'endTime' },
    { label: '淤积程度', text: 'siltationDegree' },
    { label: '清疏车辆是否可以进入', text: ({ isQsCarInto }) => (Number(isQsCarInto) ? '是' : '否') },
  ]
  // Compares labels, not fields: the form binds the leader by `teamLeaderId` and the read-only row
  // by `teamLeader`, yet both are '负责班长'. A label changed on one side alone would show the field
  // twice.
  return rows.filter(({ label }) => !form.some((row) => row.label === label))
}
