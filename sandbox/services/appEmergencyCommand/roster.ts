/*
 * Holds the people whom a warning concerns, and on loading registers an account for each one with
 * a `loginName`. `teamType` decides the position and menus of that account, and later the duty its
 * holder is given. Ids are numbers here but texts in an account, so the lookups convert them;
 * `personOf` refuses an unknown id, while `asPerson` makes up somebody without a team.
 */
import type { TeamType } from '../../../src/net/emergencyService'
import { addAccounts, type Account } from '../../accounts'
import { Refusal } from '../../handler'

/** Somebody whom a warning concerns. Those without a `loginName` are played by the sandbox. */
export interface Person {
  userId: number
  name: string
  /** The branch company. */
  unit: string
  /** Of the crew that he leads. Empty for members and for the office. */
  teamType: TeamType
  isMember?: boolean
  loginName?: string
}

const centre = '中区分公司'
/**
 * `unit` comes before `loginName`, so a leader who can sign in must name his branch as well.
 */
const leader = (userId: number, name: string, teamType: TeamType, unit = centre, loginName?: string): Person => ({
  userId,
  name,
  teamType,
  unit,
  loginName,
})
const member = (userId: number, name: string, loginName?: string): Person => ({
  ...leader(userId, name, '', centre, loginName),
  isMember: true,
})

export const roster: Person[] = [
  leader(2101, '赵明', '标准组', centre, 'biaozhunzu'),
  leader(2102, '许峰', '标准组', centre, 'jiebanren'),
  leader(2103, '韩冰', '大型组', centre, 'daxingzu'),
  leader(2104, '邓凯', '巡防组', centre, 'xunfangzu'),
  member(2105, '潘越', 'yingjizuyuan'),
  leader(2106, '苏晴', '', '公司本部', 'yingjizhiban'),
  leader(2107, '蒋涛', '标准组', centre, 'linshibufang'),
  leader(2108, '魏岚', '标准组', centre, 'yingjitongzhi'),
  leader(2109, '袁立', '', '公司本部', 'shangjidanwei'),

  leader(2151, '杜航', '标准组'),
  leader(2152, '叶青', '标准组', '西区分公司'),
  leader(2153, '程远', '标准组', '南区分公司'),
  leader(2154, '方正', '大型组', '西区分公司'),
  leader(2155, '任捷', '巡防组'),
  leader(2156, '夏雨', '巡防组', '东区分公司'),
  ...['卢俊', '姜波', '崔健民', '谭勇', '陆洋'].map((name, at) => member(2161 + at, name)),
]

/**
 * Keyed by `loginName`. These are spread last into the account, so they replace the position and
 * menus worked out from the team.
 */
const special: Record<string, Partial<Account>> = {
  yingjizhiban: { position: '值班领导', menus: ['yjdd', 'ecAddWaterPoint'] },
  shangjidanwei: { position: '上级单位', roles: ['ec-super-unit'] },
}

addAccounts(
  '应急调度',
  roster.flatMap(({ userId, name, loginName, teamType, unit }) => {
    // An empty list drops the person from the result of `flatMap`: he is on the roster but cannot
    // sign in.
    if (!loginName) return []
    const line = { id: String(userId), loginName, name, department: unit === centre ? 203 : 101 }
    const position = teamType ? `${teamType}队长` : '应急组员'
    return { ...line, position, menus: teamType ? ['ecSelectMember', 'ecIsCaptain'] : ['yjdd'], ...special[loginName] }
  }),
)

export function personOf(userId: unknown): Person {
  const person = roster.find((other) => other.userId === Number(userId))
  if (!person) throw new Refusal('该人员不在应急名单中')
  return person
}

/** Whoever is not on the roster watches without a duty role. */
export const asPerson = ({ id, name }: Account): Person =>
  roster.find(({ userId }) => userId === Number(id)) ?? leader(Number(id), name, '', '公司本部')

/**
 * The empty `teamType` of members and of the office counts as false, which keeps them out.
 */
export const leaders = roster.filter(({ teamType }) => teamType)
/**
 * Seven digits and a four-digit id make the eleven of a mobile number.
 */
export const phoneOf = ({ userId }: Person) => `1380000${userId}`
