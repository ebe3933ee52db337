/*
 * Turns permission codes into role flags and decides from these and an order's status what a user
 * may do with it. `rolesBy` builds the flags once from a permission check; the other functions
 * only read them, together with the order.
 */
import type { CoverRepairOrder } from '@/net/coverRepairService'
import type { PageType } from './editor/pageTypes'
import { hasStatus, type Order } from './order'

const permissions = {
  pdr: 'coverRepair-pdr',
  jgadmin: 'coverRepair-jgadmin',
  wwzz1: 'coverRepair-wwzz1',
  wwzz2: 'coverRepair-wwzz2',
  wgClassLeader: 'coverRepair-wgbzzz',
  wwjdr1: 'coverRepair-wwjdr1',
  wwjdr2: 'coverRepair-wwjdr2',
  wgJdr: 'coverRepair-fgsWGjdr',
  jg_well_manage: 'jg_well_manage',
}
export type CoverRepairRoles = Record<keyof typeof permissions, boolean>

/**
 * Asks for each code and keeps the result under its flag: `pdr` is true when 'coverRepair-pdr' is
 * granted.
 */
export const rolesBy = (hasPermission: (code: string) => boolean) =>
  Object.fromEntries(Object.entries(permissions).map(([flag, code]) => [flag, hasPermission(code)])) as CoverRepairRoles

const isCrew = (roles: CoverRepairRoles) => roles.wwzz1 || roles.wwzz2 || roles.wgClassLeader
export const isReceiver = (roles: CoverRepairRoles) => roles.wwjdr1 || roles.wwjdr2 || roles.wgJdr
export const isContractor = (roles: CoverRepairRoles) => roles.wwjdr1 || roles.wwjdr2 || roles.wwzz1 || roles.wwzz2

export const canRedeploy = (order: Order) => hasStatus(order, '4', '6', '-9')
/**
 * Status '-7' can be started but is not among those of `canRedeploy`.
 */
export const mayStart = (order: CoverRepairOrder, roles: CoverRepairRoles) =>
  isCrew(roles) && hasStatus(order, '6', '-7')

/** What a tap on an order in a list opens: the editor for a step, the detail page, or nothing. */
export function openingOf(
  order: CoverRepairOrder,
  roles: CoverRepairRoles,
  isRedeploy = false,
): Exclude<PageType, 'add'> | 'detail' | undefined {
  // The first project is closed: its orders are only read.
  if (order.belongProject === 'project01') return 'detail'
  // Comes after the check for the closed project, whose orders still open their detail page while
  // redeploying.
  if (isRedeploy) return undefined
  if (roles.pdr && hasStatus(order, '2', '-3')) return 'edit'
  if (isSet(order.canSendAudit) && hasStatus(order, '3')) return 'approvalOrderBeforeSend'
  if (roles.jgadmin && hasStatus(order, '7')) return 'approvalProcessingOpinion'
  if (isCrew(roles) && hasStatus(order, '8')) return 'editTakePictures'
  // `Number` lets both 1 and '1' pass. Without the right to accept, status '9' falls through to
  // the detail page.
  if (roles.pdr && hasStatus(order, '9') && Number(order.canAccept) === 1) return 'editAcceptance'
  return 'detail'
}

/**
 * Compares as text, so true, 'true', 1 and '1' count as set, and null, 0 or 'false' do not.
 */
const isSet = (flag: unknown) => ['true', '1'].includes(String(flag))
