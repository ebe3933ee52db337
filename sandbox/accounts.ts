import manifest from '../package.json' with { type: 'json' }
import { remember } from './state'

/** Someone who can sign in. An area brings its own with `addAccounts`. */
export interface Account {
  id: string
  /** The area whose work the account shows, as the desk lists it. */
  area: string
  loginName: string
  password: string
  name: string
  phone: string
  /** Id of a department in `organisation.ts`. */
  department: number
  position: string
  roles: string[]
  dataRoles: { id: number; name: string }[]
  /** Codes of the granted menu entries and rights. "aqsc/*" also grants all below an entry, "*" everything. */
  menus: string[]
  /** Works for a contractor, not for the company. */
  external: boolean
  superAdmin?: boolean
  /** The app's version that this user should have. Empty, or newer than the phone's: it looks for an update first. */
  version: string
}

/** Fills in what a line about somebody leaves out. */
export const person = (line: Partial<Account> & Pick<Account, 'id' | 'loginName' | 'name'>): Account => ({
  area: '通用',
  password: 'Velmora2024',
  phone: `1380000${line.id.padStart(4, '0')}`,
  department: 101,
  position: '工程师',
  // The map shows all of the city. Without such a role, or one for a part of it, it is covered.
  roles: ['drainge-facility-all'],
  dataRoles: [],
  menus: ['*'],
  external: false,
  version: manifest.versionAndroid,
  ...line,
})

export const orderLists = ['workOrderList', 'workOrderListOld']

export const accounts = remember(() => [
  person({ id: '1', loginName: 'chenjing', name: '陈静', position: '总调度' }),
  person({
    id: '2',
    loginName: 'liwei',
    name: '李伟',
    department: 202,
    position: '分公司/巡查员',
    roles: ['xc-user', 'drainge-facility-center'],
    menus: [
      'gwdt',
      'gwyxt',
      'zxjc',
      'workOrderList',
      'unitJudge',
      'wellLidMaintain',
      'in-patrolSubject',
      'aqsc/*',
      'earthRisk',
    ],
  }),
  person({
    id: '3',
    loginName: 'waibao',
    name: '周强',
    department: 701,
    position: '施工班长',
    roles: ['cleanup-external-units', 'drainge-facility-all'],
    menus: ['clearDredge', 'aqsc/*'],
    external: true,
  }),
  person({
    id: '4',
    loginName: 'ruomima',
    name: '黄敏',
    password: '12345678',
    department: 302,
    menus: ['gwdt', 'aqsc/*'],
  }),
  person({ id: '5', loginName: 'wuhaoma', name: '何磊', phone: '', department: 402, menus: ['gwdt', 'sblb'] }),
  person({
    id: '6',
    loginName: 'dakazuzhang',
    name: '林芳',
    department: 203,
    position: '分公司/片区负责人',
    roles: ['checkpoint-leader', 'drainge-facility-center'],
    menus: ['zxjc', 'sblb', 'wsxtjc', 'punchCardLog'],
  }),
  person({
    id: '7',
    loginName: 'jianli',
    name: '吴刚',
    department: 702,
    position: '监理',
    menus: ['gwdt'],
    external: true,
  }),
  person({
    id: '8',
    loginName: 'bianjiyuan',
    name: '孙悦',
    department: 202,
    position: '分公司/巡查员',
    menus: [
      'gwyxt',
      'edit-execution-map',
      'gwjs',
      'pipe-handover',
      'gwdt',
      ...['view', 'assign', 'report'].map((right) => `app-data-check-order-${right}`),
    ],
  }),
  person({
    id: '9',
    loginName: 'pianzhang',
    name: '郑磊',
    department: 202,
    position: '分公司/片区负责人',
    roles: ['drainge-facility-tianhe'],
    menus: ['gwyxt', 'gwdt', 'app-data-check-order-feedback'],
  }),
  person({ id: '10', loginName: 'duzhe', name: '钱宁', department: 204, menus: ['gwyxt', 'gwdt'] }),
  person({
    id: '11',
    loginName: 'putong',
    name: '高翔',
    department: 403,
    menus: ['zxjc', 'sblb', 'wsxtjc', ...orderLists],
  }),
  person({
    id: '12',
    loginName: 'dakayuan',
    name: '罗敏',
    department: 403,
    roles: ['checkpoint-worker', 'drainge-facility-all'],
    menus: ['zxjc', 'sblb', 'wsxtjc'],
  }),
  person({
    id: '13',
    loginName: 'yunwei',
    name: '梁浩',
    department: 403,
    roles: ['facility-maintainer', 'drainge-facility-all'],
    dataRoles: [{ id: 1, name: '净水公司测点' }],
    menus: ['zxjc', 'facility-maintain', 'sblb', 'wsxtjc', ...orderLists],
  }),
])

export const findAccount = (loginName: string) => accounts.value.find((account) => account.loginName === loginName)

/**
 * Adds an area's accounts, now and at every reset. Whoever seeds records with them imports the file that calls this.
 * Each area numbers its accounts within a hundred of its own.
 */
export function addAccounts(area: string, lines: Parameters<typeof person>[0][]) {
  remember(() => {
    for (const line of lines) {
      const taken = accounts.value.some(({ id, loginName }) => id === line.id || loginName === line.loginName)
      if (taken) throw new Error(`Two accounts with the id ${line.id} or the name ${line.loginName}`)
      accounts.value.push(person({ area, ...structuredClone(line) }))
    }
  })
}
