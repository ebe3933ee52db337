/*
 * Seeds one filing for each of the first year units, with its state taken from `states` by
 * position. People, address and area come from the unit, while company and sub-zone follow from
 * its centre. Receipt, number, opinion and remarks depend on the state, so a filing agrees with
 * how far it has come.
 */
import type { ConnectPointRecord, UnitFilingRecord } from '../../../src/net/pipe/unitFilings'
import { branchAt, subZoneAt } from '../../city/places'
import { day, now, timeText } from '../../clock'
import { remember } from '../../state'
import { fileReceipt, yearUnits, type YearUnit } from '../regulatoryLedger/yearUnits'
import { manager, reviewer } from './accounts'

export type Filing = UnitFilingRecord & { auditStatus: string; x: number; y: number }

/** The first five wait for their review: with a PDF, without the four persons, and two without a PDF. */
const states = [2, 2, 2, 2, 2, 3, 4, 5, -1, 6, -2, 6, 4, 2, 6, -2, 6, 2, 6, 6, 2, 6, 4, 6]
/**
 * Translates the unit's type; any type not listed becomes 其他.
 */
const kinds: Record<string, string> = { 居民住宅: '住宅', 商业企业: '商业用地', 工业企业: '工业' }
/**
 * Has no entry for 2, whose opinion stays empty. Negative states get the text about the wrong
 * connection instead.
 */
const opinions: Record<number, string> = { 3: '同意备案', 4: '同意备案', 5: '同意认定', 6: '同意认定' }

/**
 * Swaps the prefix and keeps the digits: SQ2605 becomes HZ2605.
 */
export const receiptNumber = ({ applyNo }: Pick<Filing, 'applyNo'>) => applyNo.replace('SQ', 'HZ')

function filingOf(unit: YearUnit, at: number): Filing {
  const state = states[at]!
  const point = { x: unit.unitCenterX, y: unit.unitCenterY }
  const applyNo = `SQ${2601 + at}`
  // GDB for at = 2, 5, 9, 13 and so on. Among the first five, this and the exception for 3 leave
  // the PDF to 0, 1 and 4.
  const drawType = at === 2 || (at > 4 && at % 4 === 1) ? 'GDB' : 'CAD'
  const hasPdf = drawType === 'CAD' && at !== 3
  const daysAgo = (days: number) => timeText(now() - days * day)
  const interim = { auditType: 'wip', createDate: daysAgo(2), auditOpinion: '雨水立管改造中，约下周复核。' }
  // A filing number and receipt number exist from state 4 on; state 3 is approved but has neither.
  return {
    ...{ id: String(8001 + at), applyNo, auditStatus: String(state), drawType, ...point, wkt: unit.wkt },
    ...{ unitName: unit.unitName, unitType: kinds[unit.unitType ?? ''] ?? '其他', unitArea: unit.unitArea },
    ...{ district: unit.district, road: unit.street, address: unit.address },
    ...{ companyName: branchAt(point), districtName: subZoneAt(point)?.fullName },
    ...{
      linkman: unit.custodian,
      phone: unit.custodianTel,
      wsLine: 86.5 + at * 13,
      ysLine: at === 3 ? 0 : 120 + at * 7.25,
    },
    ...{ ownerUser: unit.ownerPerson, ownerPhone: unit.ownerPersonTel, pzName: unit.pzName, pzPhone: unit.pzPhone },
    ...{ manager: unit.custodian, managerPhone: unit.custodianTel },
    ...(at !== 1 && { maintainer: unit.maintPerson, maintainerPhone: unit.maintPersonTel }),
    ...{ monitor: unit.supervisor, monitorPhone: unit.supervisorTel },
    ...{ handler: reviewer.loginName, handlerName: reviewer.name },
    ...{ defalutLoginName: manager.loginName, defalutUserName: manager.name },
    ...(state >= 4 && { backUpCode: receiptNumber({ applyNo }), unitNo: `DB${2601 + at}` }),
    preUnitCode: `PSDY-${1001 + at}`,
    uploadUnitPdfList: hasPdf ? [{ id: fileReceipt(unit.unitName ?? '', applyNo) }] : [],
    tauditOpinionList: at === 4 ? [interim] : [],
    auditOpinion: state < 0 ? '管网接驳位置有误' : (opinions[state] ?? ''),
    isRead: state === 6 ? '1' : '0',
    unitRltMark: at === 4 || state > 2 ? '雨水散排' : '',
    createDate: daysAgo(40 - at),
  }
}

/**
 * The slice keeps the position within `states`, on which `filingOf` relies. Fewer units simply
 * give fewer filings.
 */
export const filings = remember(() => yearUnits.value.slice(0, states.length).map(filingOf))
export const connectPoints = remember<ConnectPointRecord[]>(() => [])
