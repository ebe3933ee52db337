/*
 * Lays out the read-only details of a declaration, with one list of rows for each of the four
 * classes. A row takes its text from a field of the declaration or works it out with a function,
 * and `shown` can tie it to the declaration's values. The order in each array is the order of the
 * rows.
 */
import type { ViewRow } from '@/components/form/viewRows'
import type { DeclarationInfo, InfoType } from '@/net/safeProdService'

type Row = ViewRow<DeclarationInfo>

/**
 * An area without a name counts as no area. The same test hides the lines about its head, which
 * would otherwise stand empty below '无'.
 */
const hasArea = ({ areaName }: DeclarationInfo) => Boolean(areaName)
/**
 * One object shared by all four lists, where it comes last; a change here shows in each class.
 */
const author: Row = { label: '申报人', text: 'createPersonName' }

/**
 * Typed as a full record, so a new `InfoType` does not compile until it has rows here. The gate
 * type is converted before it is compared, so 2 and '2' both show the outside operator.
 */
export const detailRows: Record<InfoType, Row[]> = {
  1: [
    { label: '工程类型', text: 'projectType' },
    { label: '工程名称', text: 'projectName' },
    { label: '工期计划开始时间', text: 'projectStartTime' },
    { label: '工期计划结束时间', text: 'projectEndTime' },
    { label: '项目地址', text: 'projectAddress' },
    { label: '业主单位名称', text: 'ownerUnitName' },
    { label: '业主单位负责人', text: 'ownerUnitHeadName' },
    { label: '业主单位负责人联系方式', text: 'ownerUnitHeadContact' },
    { label: '施工单位名称', text: 'constructUnitName' },
    { label: '施工单位负责人', text: 'constructUnitHead' },
    { label: '施工单位负责人联系方式', text: 'constructUnitHeadContact' },
    { label: '监理单位名称', text: 'superviseUnitName' },
    { label: '监理单位负责人', text: 'superviseUnitHead' },
    { label: '监理单位负责人联系方式', text: 'superviseUnitHeadContact' },
    { label: '当前状态', text: 'currentStatusName', slot: 'status' },
    author,
  ],
  2: [
    { label: '分公司', text: 'companyName' },
    { label: '类型', text: 'pumpTypeName' },
    { label: '值班班次', text: 'checkTimes' },
    { label: '泵站名称', text: 'pumpName' },
    { label: '泵站地址', text: 'pumpAddress' },
    { label: '泵站站长', text: 'pumpHeadPersonName' },
    { label: '泵站站长联系方式', text: 'pumpHeadPersonTel' },
    { label: '值班人员', text: 'dutyPersonName' },
    author,
  ],
  3: [
    { label: '闸站名称', text: 'gateStationName' },
    { label: '闸站地址', text: 'gateStationAddr' },
    { label: '闸站类型', text: 'gateStationTypeName' },
    { label: '所属分公司', text: 'companyName' },
    { label: '分公司负责人', text: 'companyHeadName' },
    { label: '闸站外委运营单位', text: 'gateStationOutUnit', shown: (gate) => Number(gate.gateStationType) === 2 },
    { label: '闸站值班人员', text: 'dutyPersonName' },
    author,
  ],
  4: [
    { label: '所属分公司', text: 'companyName' },
    { label: '作业地点', text: 'workPlace' },
    { label: '所属片区', text: ({ areaName }) => areaName || '无' },
    { label: '片长', text: 'areaPersonName', shown: hasArea },
    { label: '片长联系方式', text: 'areaContact', shown: hasArea },
    { label: '作业班组', text: 'workTeamName' },
    { label: '班组长', text: 'teamLeaderName' },
    { label: '班组长联系方式', text: 'teamLeaderContact' },
    { label: '班组成员', text: 'teamMemberName' },
    author,
  ],
}
