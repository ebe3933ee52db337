/*
 * The lines of a ledger entry are built here for reading, editing or adding. The ledger, the way
 * and the user's rights decide which lines can be filled in, while the entry's handling mode
 * decides which of them are shown. Picking a repair project also updates the entry's progress and
 * remembers it for `presentEntry`.
 */
import type { FormRow } from '@/components/form/formRows'
import { toOptions, type OptionFinder, type Options } from '@/components/form/options'
import { keepProgress, type ProjectFixOrder, type RepairProject } from './fixLedgerService'
import { ledgers, routinePatrol, type OrderType, type Rights } from './ledgers'

/**
 * Longer than `regions`, so the filter offers values that the edit form does not.
 */
export const filterRegions = [
  '白云区',
  '黄埔区',
  '越秀区',
  '天河区',
  '番禺区',
  '海珠区',
  '荔湾区',
  '黄埔区中心城区部分',
  'Pellwick',
]
const regions = ['天河区', '越秀区', '黄埔区', '番禺区', '海珠区', '荔湾区', '白云区']
const riskNames = ['错口', '渗漏', '破裂', '异物穿入', '变形', '接口材料脱落', '起伏', '脱节', '支管暗接', '腐蚀']
const branches = ['中区', '西区', '东区', '南区', '北区', '维管']
const rectified = [
  { code: 1, label: '已整改' },
  { code: 0, label: '未整改' },
]

export type Way = 'read' | 'edit' | 'add'
/**
 * The photo list is left out because a line shows or edits a single value.
 */
type Field = Exclude<keyof ProjectFixOrder, 'patrolImgList'>
type Row = FormRow<ProjectFixOrder>

/** Hand-over entries that are only watched have the patrol's lines in place of the repair's. */
export const isWatched = ({ orderType, handleMode }: ProjectFixOrder) =>
  ledgers[orderType].isPatrolled && handleMode === routinePatrol

/** The lines of an entry. Each says in which ledger and way it can be filled in; otherwise it is only shown. */
export function entryRows(
  orderType: OrderType,
  way: Way,
  rights: Rights,
  projects: OptionFinder & { data?: { records: RepairProject[] } },
): Row[] {
  const isEdited = way === 'edit'
  const isOpen = way !== 'read'
  const ownEdited = orderType === 2 && isEdited
  // Adding to ledger 2 opens the road name but not the district, which needs `ownEdited`; in
  // ledger 1 both stay closed.
  const ownOpen = orderType === 2 && isOpen

  // Options count only when the line is editable; otherwise they are ignored and the stored value
  // is shown as text.
  const line = (label: string, field: Field, editable = false, options?: Options): Row =>
    !editable
      ? { label, text: field }
      : options
        ? { label, as: 'select', field, options }
        : { label, as: 'text', field }

  // The label is found by strict comparison, so an empty `hasChange` shows nothing rather than
  // '未整改'.
  const rectifiedRow: Row =
    isEdited && rights.isEngineering
      ? line('是否已整改', 'hasChange', true, rectified)
      : { label: '是否已整改', text: ({ hasChange }) => rectified.find(({ code }) => code === hasChange)?.label }
  const projectRow: Row = !isEdited
    ? line('项目名称', 'projectName')
    : {
        label: '项目名称',
        as: 'select',
        field: 'projectId',
        labelField: 'projectName',
        finder: projects,
        // A function, so that the options are taken from the records loaded by the time it is
        // called.
        options: () => toOptions(projects.data?.records, 'projectId', 'projectName'),
        changed(entry) {
          const picked = projects.data?.records.find(({ projectId }) => projectId === entry.projectId)
          // A project that is not among the loaded records clears the progress, so that the former
          // project's state does not stay beside the new id.
          entry.projectFixState = picked?.fixState
          if (picked) keepProgress(picked)
        },
      }
  // A new entry starts with an empty handling mode, which differs from `routinePatrol`, so without
  // the check of `way` the repair lines would show while adding.
  const isRepaired = ({ handleMode }: ProjectFixOrder) => way !== 'add' && handleMode !== routinePatrol

  return [
    line('id', 'sn'),
    line('行政区', 'region', isEdited, regions),
    line('道路名称', 'roadName', ownOpen),
    line('片区', 'district', ownEdited),
    line('管段（井）编号', 'pipeId', ownEdited),
    line('管径（mm）', 'pipeSize', isOpen),
    line('材质', 'material', isOpen),
    line('管线长度', 'pipeLength', isOpen),
    line('缺陷名称', 'riskName', isOpen, riskNames),
    line('等级', 'riskLevel', isOpen, ['1', '2', '3', '4']),
    line('缺陷距离', 'riskDistance', ownOpen),
    line('关联操作人', 'rltPersonName'),
    line('关联时间', 'rltPipeTime'),
    line('数据来源', 'dataSource', ownEdited),
    line('台账录入时间', 'createTime'),
    line('要求整改时间', 'needChangeTime', ownOpen),
    line('完成整改时间', 'hasChangeTime', ownOpen),
    line('设施接收情况', 'facilityReceive', isEdited, ledgers[orderType].receptions),
    line('所属分公司', 'company', isEdited, orderType === 1 ? branches : undefined),
    line(
      '处理方式',
      'handleMode',
      ownOpen || (isEdited && (rights.isDispatch || rights.isEngineering)),
      rights.handleModes,
    ),
    { ...line('备注', 'remark', ownOpen), shown: (entry) => !isWatched(entry) },
    ...[rectifiedRow, projectRow, line('修复进度', 'fixState')].map((row) => ({ ...row, shown: isRepaired })),
    {
      ...line('备注', 'patrolRemark', isEdited && rights.isXcUser, ['不影响通水', '影响通水，需要维修']),
      shown: isWatched,
    },
  ]
}
