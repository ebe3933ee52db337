/*
 * Sets up the staff who look after well covers and answers which of them holds which right. Rights
 * are looked up by name and compared through their role codes, so other modules ask with holds and
 * need not know the codes. The accounts are added when the module loads.
 */
import { addAccounts, type Account } from '../../accounts'

/** The codes of the rights, by what they allow. The app never asks for the approver's: it reads `canSendAudit`. */
const rights = {
  dispatcher: ['coverRepair-pdr'],
  approver: ['coverRepair-sendAudit'],
  opinionApprover: ['coverRepair-jgadmin'],
  outsideReceiver: ['coverRepair-wwjdr1', 'coverRepair-wwjdr2'],
  ownReceiver: ['coverRepair-fgsWGjdr'],
  outsideCrew: ['coverRepair-wwzz1', 'coverRepair-wwzz2'],
  ownCrew: ['coverRepair-wgbzzz'],
  keeper: ['jg_well_manage'],
}
export type Right = keyof typeof rights

/**
 * One code of the right is enough, so either of the two outsideCrew codes makes a crew member.
 */
export const holds = ({ roles }: Account, right: Right) => rights[right].some((code) => roles.includes(code))

/**
 * Grants just the first code of the right.
 */
const staff = (right: Right, position: string) => ({
  position,
  department: 202,
  roles: [rights[right][0]!, 'drainge-facility-all'],
  menus: ['wellLidMaintain', 'aqsc/*'],
})
const contractor = { department: 702, external: true }

// For contractors the second spread must come last, since it replaces department 202 with 702.
addAccounts('井盖维修', [
  { id: '1301', loginName: 'jgpaidan', name: '许文', ...staff('dispatcher', '派单人') },
  { id: '1302', loginName: 'jgshenpi', name: '邓秀兰', ...staff('approver', '派单审批人') },
  { id: '1303', loginName: 'jgadmin', name: '曹立', ...staff('opinionApprover', '井盖管理员') },
  { id: '1304', loginName: 'jgjiedan', name: '彭勇', ...staff('outsideReceiver', '外委接单人'), ...contractor },
  { id: '1305', loginName: 'jgwaiwei', name: '曾国平', ...staff('outsideCrew', '外委班组长'), ...contractor },
  { id: '1306', loginName: 'jgbanzu', name: '萧海', ...staff('ownCrew', '维管班组长') },
  { id: '1307', loginName: 'jgcangguan', name: '田雨', ...staff('keeper', '井盖仓管员') },
  { id: '1308', loginName: 'jgfenjiedan', name: '董洁', ...staff('ownReceiver', '分公司接单人') },
])
