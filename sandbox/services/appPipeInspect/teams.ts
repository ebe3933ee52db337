/*
 * Sets up the accounts of the patrol and cleaning crews and the teams they form. Loading the
 * module registers the accounts through `addAccounts`; the teams are a fixed list built from the
 * same objects, so ids and names agree. The handlers and `leadsCleaning` pick teams by type
 * through `teamsFor`.
 */
import type { Team } from '../../../src/net/patrolRecords'
import { addAccounts, type Account } from '../../accounts'
import { takes, type Handlers } from '../../handler'

const everywhere = 'drainge-facility-all'
const patrol = {
  department: 202,
  position: '分公司/巡查员',
  menus: [
    'in-patrolSubject',
    'in-pipe-modify',
    'gwyxt',
    'wellLidMaintain',
    'structuralDefects',
    'unitJudge',
    'siteSupervision',
  ],
}
const cleaning = { department: 203, position: '分公司/清疏员', menus: ['in-cleanSubject', 'gwyxt', 'wellLidMaintain'] }

/**
 * `menus` stands after the spread and replaces the patrol's list, which is why that list is spread
 * in again.
 */
const leader = {
  ...patrol,
  id: '1601',
  loginName: 'xunchabanzhang',
  name: '罗志强',
  menus: [...patrol.menus, 'clearDredge'],
  roles: ['zoom-leader', 'regulatory-ledger', 'coverRepair-pdr', 'cleanup-inspector', everywhere],
}
const member = { ...patrol, id: '1602', loginName: 'xunchazuyuan', name: '何小燕' }
const cleanLeader = {
  ...cleaning,
  id: '1603',
  loginName: 'yanghubanzhang',
  name: '邓国华',
  roles: ['coverRepair-pdr', everywhere],
}
const cleaner = { ...cleaning, id: '1604', loginName: 'yanghuzuyuan', name: '潘建明' }
addAccounts('管网巡查与清疏养护', [leader, member, cleanLeader, cleaner])

/**
 * Keeps login names, menus and roles out of the team lists that go to the app.
 */
const named = ({ id, name }: { id: string; name: string }) => ({ id, name })

/** The first of a team leads it. */
const teams: (Team & { type: string })[] = [
  { teamId: 1, teamName: '巡查一班', type: '车巡', sysUser: [leader, member].map(named) },
  { teamId: 2, teamName: '巡查二班', type: '人巡', sysUser: [{ id: '2', name: '李伟' }] },
  { teamId: 3, teamName: '清疏一班', type: '清疏', sysUser: [cleanLeader, cleaner].map(named) },
]

/**
 * Both sides become text, so team 1 is found by 1 and by '1'.
 */
export const teamOf = (id: unknown) => teams.find(({ teamId }) => String(teamId) === String(id))
/**
 * `types` is one text that may name several types: '车巡,人巡' finds teams 1 and 2. Without it no team
 * is found.
 */
const teamsFor = (types = '') => teams.filter(({ type }) => types.includes(type))
export const leadsCleaning = ({ id }: Account) => teamsFor('清疏').some(({ sysUser }) => sysUser[0]!.id === id)

export const teamServices: Handlers = {
  '/vrek/team/checkCleanTeamLeaderAuth': takes.get(({ user }) => leadsCleaning(user)),
  '/vrek/team/getAllTeamAndUser': takes.get(({ params }) => teamsFor(params.type)),
  '/vrek/team/patrolWebList': takes.get(({ params }) =>
    teamsFor(params.type).map(({ teamId, teamName }) => ({ id: teamId, name: teamName })),
  ),
}
