/*
 * Keeps the safety briefings, who sent them to whom, and who signed. A leader dispatches a
 * briefing to chosen members of a team, and each of them finds it in the send list until a
 * signature with that dispatch's id exists. Signing returns a record id, which the cleaning and
 * patrol services later check through mustHaveSigned. Dispatches and signatures live in two
 * remembered lists that refer to each other by id.
 */
import type { PatrolKind, SecurityBriefing, SecuritySend, Team } from '../../../src/net/patrolRecords'
import type { Account } from '../../accounts'
import { Refusal, takes, type Handlers } from '../../handler'
import { newId, remember } from '../../state'
import { leadsCleaning, teamOf } from './teams'

const briefing = (id: number, useWays: PatrolKind, title: string, rules: string[]) => ({
  id,
  useWays,
  type: '班前交底',
  title,
  content: `<p>作业前请逐条确认，<strong>未交底不得作业</strong>：</p><ol>${rules.map((rule) => `<li>${rule}</li>`).join('')}</ol>`,
  auth: { company: '中区分公司', district: '片区2' },
  districtList: ['片区1', '片区2'],
  extraContent: '',
})

/** The first of each kind is the one that everybody signs on the way in. */
const briefings = [
  briefing(1, '巡查', '管网巡查安全须知', [
    '穿好反光衣，开井前摆放路锥和警示牌。',
    '开井后先通风，严禁下井，严禁明火。',
    '离开前盖好井盖并复查。',
  ]),
  briefing(2, '巡查', '雨天巡查安全交底', ['两人同行，涉水前用探杆探路。', '远离漩涡、电杆和配电箱。']),
  briefing(3, '清疏', '清疏作业安全须知', ['先通风、再检测、后作业。', '下井须经审批，系好安全绳，井上两人监护。']),
  briefing(4, '清疏', '高压冲洗安全交底', ['喷头入管后方可加压。', '作业区围蔽，专人疏导交通。']),
]

interface Dispatch {
  id: string
  securityId: number
  leader: string
  team: Team
  extraContent: string
  /** The leader's own signature. */
  signFile?: { id: string }
}

const dispatches = remember<Dispatch[]>(() => [])
/** Signatures: on the way in, of a leader, and of members. */
const securityRecords = remember<{ id: string; user: string; securitySendId: string }[]>(() => [])

/**
 * Expects the id that the sign service returned. An unknown id is refused, and so is one that
 * belongs to another user's signature.
 */
export function mustHaveSigned(user: Account, securityRecordId: unknown) {
  const isSigned = securityRecords.value.some((one) => one.id === securityRecordId && one.user === user.id)
  if (!isSigned) throw new Refusal('请先从首页进入并完成安全交底签名')
}

function briefingOf(id: unknown) {
  // Ids may arrive as text, so '3' finds briefing 3. A missing id becomes NaN, which equals
  // nothing, and is refused below.
  const found = briefings.find((one) => one.id === Number(id))
  if (!found) throw new Refusal('安全交底不存在')
  return found
}

/**
 * There is at most one match, since submit refuses a second dispatch of the same briefing by the
 * same leader.
 */
const sentBy = (user: Account, id: number) =>
  dispatches.value.find(({ securityId, leader }) => securityId === id && leader === user.id)

/**
 * Which right is needed depends on the kind: leadsCleaning decides for 清疏, the role zoom-leader
 * for every other value.
 */
function mustLead(user: Account, useWays: string) {
  if (!(useWays === '清疏' ? leadsCleaning(user) : user.roles.includes('zoom-leader')))
    throw new Refusal('只有班长可以派发安全交底')
}

/**
 * Whether somebody still has to sign is worked out from the signatures and not stored on the
 * dispatch, so adding a record is enough to take it off that member's list.
 */
const waitsFor = (user: Account, { id, team }: Dispatch) =>
  team.sysUser.some((one) => one.id === user.id) &&
  !securityRecords.value.some((record) => record.securitySendId === id && record.user === user.id)

export const briefingServices: Handlers = {
  '/vrek/security/show': takes.get(({ params }) => briefings.find(({ useWays }) => useWays === params.useWays)),

  '/vrek/security/getCanSendList': takes.get(({ user, params }): SecurityBriefing[] => {
    mustLead(user, params.useWays)
    return briefings
      .filter(({ useWays }) => useWays === params.useWays)
      .map((one) => {
        // A briefing not yet dispatched by this leader destructures the empty object: team and
        // signFile stay undefined and the extra text is empty.
        const { team, extraContent = '', signFile } = sentBy(user, one.id) ?? {}
        return { ...one, teamUserVO: team, extraContent, signFile }
      })
  }),

  '/vrek/securitySend/getSecuritySendList': takes.get(({ user, params }): SecuritySend[] =>
    dispatches.value
      .filter(
        (one) => one.leader !== user.id && waitsFor(user, one) && briefingOf(one.securityId).useWays === params.useWays,
      )
      .map(({ id, team, extraContent, securityId }) => ({
        securitySendId: id,
        teamId: team.teamId,
        extraContent,
        security: briefingOf(securityId),
      })),
  ),

  '/vrek/securitySend/submit': takes.form(({ user, params }) => {
    const { id, useWays } = briefingOf(params.securityId)
    mustLead(user, useWays)
    if (sentBy(user, id)) throw new Refusal('该安全交底今天已派发')
    const team = teamOf(params.teamId)
    // The user ids come as one comma-separated text. Splitting compares whole ids, so '12,15' does
    // not also select member 1. Ids from outside the team drop out.
    const sysUser = team?.sysUser.filter((one) => String(params.userIds).split(',').includes(String(one.id)))
    if (!team || !sysUser?.length) throw new Refusal('请选择签收班组和人员')
    dispatches.value.push({
      id: newId(),
      securityId: id,
      leader: user.id,
      team: { ...team, sysUser },
      extraContent: params.extraContent ?? '',
      signFile: params.files ? { id: params.files } : undefined,
    })
  }),

  '/vrek/securityRecord/sign': takes.get(({ user, params: { securityId, securitySendId = '', teamId, files } }) => {
    const { id } = briefingOf(securityId)
    if (!files) throw new Refusal('缺少签名')
    // The first signature makes waitsFor false, so signing the same dispatch twice is refused
    // here.
    if (securitySendId && !dispatches.value.some((one) => one.id === securitySendId && waitsFor(user, one))) {
      throw new Refusal('没有待您签名的安全交底')
    }
    // A team without a dispatch id means that a leader signs for his own dispatch, which then
    // keeps the signature too. If he has sent none, only the record below is made.
    const own = !securitySendId && teamId && sentBy(user, id)
    if (own) own.signFile = { id: files }
    const record = { id: newId(), user: user.id, securitySendId }
    securityRecords.value.push(record)
    return { id: record.id }
  }),
}
