/*
 * Builds the input rows of the declaration form for each of the four classes. `rowsOf` picks the
 * builder of the class, hands it the choices that are available and adds the declarant at the end.
 * Small helpers make the usual required rows, and each of them writes one field of the shared
 * `Draft`. Rows that depend on other input have a `shown` function that looks at the draft.
 */
import type { FormRow } from '@/components/form/formRows'
import type { Option } from '@/components/form/options'
import type { InfoType } from '@/net/safeProdService'
import { gateTypes } from '../objectClasses'
import { noArea, type Draft } from './draft'
import type { Choices } from './useChoices'

type Row = FormRow<Draft>
type Field = keyof Draft

const text = (label: string, field: Field, placeholder = `请输入${label}`): Row => ({
  label,
  as: 'text',
  field,
  placeholder,
  required: true,
})
const contact = (label: string, field: Field, placeholder = '请输入联系方式'): Row => ({
  label,
  as: 'phone',
  field,
  placeholder,
  required: true,
})
/**
 * The placeholder is settled when the row is built: with no options it shows `whenEmpty`. Rows
 * must therefore be built again once the options arrive.
 */
const select = (label: string, field: Field, options: Option[], multiple = false, whenEmpty = '暂无数据'): Row => ({
  label,
  as: 'select',
  field,
  options,
  multiple,
  required: true,
  placeholder: options.length ? '请选择' : whenEmpty,
})

const forms: Record<InfoType, (choices: Choices) => Row[]> = {
  1: ({ groups, statuses, ownerUnit }) => [
    text('工程名称', 'projectName'),
    text('项目地址', 'projectAddress'),
    { label: '业主单位名称', text: () => ownerUnit },
    select('业主单位负责人', 'ownerUnitHead', groups),
    contact('业主方负责人联系方式', 'ownerUnitHeadContact'),
    text('施工单位名称', 'constructUnitName'),
    text('施工单位负责人', 'constructUnitHead'),
    contact('施工方负责人联系方式', 'constructUnitHeadContact'),
    text('监理单位名称', 'superviseUnitName'),
    text('监理单位负责人', 'superviseUnitHead'),
    text('监理方负责人联系方式', 'superviseUnitHeadContact', '请输入联系方式'),
    select('当前状态', 'currentStatus', statuses),
    { label: '工期计划开始时间', as: 'date', field: 'projectStartTime', required: true },
    { label: '工期计划结束时间', as: 'date', field: 'projectEndTime', required: true },
  ],

  2: ({ groups, pumpTypes, ownerUnit }) => [
    text('泵站名称', 'pumpName'),
    text('泵站地址', 'pumpAddress'),
    { label: '所属分公司', text: () => ownerUnit },
    select('类型', 'pumpType', pumpTypes),
    { label: '值班班次', as: 'number', field: 'checkTimes', placeholder: '请输入值班班次', required: true },
    select('泵站站长', 'pumpHeadPerson', groups),
    contact('泵站站长联系方式', 'pumpHeadPersonTel'),
    select('值班人员', 'dutyPerson', groups, true),
  ],

  3: ({ groups, ownerUnit }) => [
    text('闸站名称', 'gateStationName'),
    text('闸站地址', 'gateStationAddr'),
    { label: '所属分公司', text: () => ownerUnit },
    select('分公司负责人', 'ownerUnitHead', groups),
    {
      label: '闸站类型',
      as: 'radio',
      field: 'gateStationType',
      options: gateTypes,
      required: true,
      // The people on duty are user ids for one gate type and typed names for type 2, so entries
      // made under the old type would be misread after a switch.
      changed: (draft) => (draft.dutyPersonList = []),
    },
    {
      ...text('闸站外委运营单位', 'gateStationOutUnit', '请输入单位名称'),
      shown: (draft) => draft.gateStationType === 2,
    },
    { label: '闸站值班人员', as: 'slot', slot: 'dutyPersons', required: true },
  ],

  // Has a body of its own because two rows share one condition on the area.
  4({ groups, areas, ownerUnit }) {
    // The head's rows need an area to belong to. They go away when no areas are offered or '无' is
    // chosen, but stay visible while the choice is still empty.
    const shown = ({ areaId }: Draft) => areas.length > 0 && areaId !== noArea
    return [
      text('作业班组', 'workTeamName', '请输入作业班组名'),
      text('作业地点', 'workPlace'),
      { label: '所属分公司', text: () => ownerUnit },
      select('所属片区', 'areaId', areas, false, ownerUnit ? '无相应片区' : '请先选择公司'),
      { ...select('片长', 'areaPerson', groups), shown },
      { ...contact('片长联系方式', 'areaContact', '请输入片长联系方式'), shown },
      select('班组长', 'teamLeaderId', groups),
      contact('班组长联系方式', 'teamLeaderContact', '请输入班组长联系方式'),
      select('班组成员', 'pipeMaintUser', groups, true),
    ]
  },
}

/**
 * The name is read from local storage when the row's text is asked for; without a stored name the
 * result is null.
 */
export const rowsOf = (infoType: InfoType, choices: Choices): Row[] => [
  ...forms[infoType](choices),
  { label: '申报人', text: () => localStorage.getItem('name') },
]
