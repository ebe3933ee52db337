/*
 * Checks functions of the home by input and result alone: how server answers become duty state,
 * how a socket frame is grouped, how duty entries become table lines and how navigation links are
 * built. `follow` supplies the duty tests with a state and an answer for the same warning, and
 * each test overrides only what it is about.
 */
import { describe, expect, test } from 'vitest'
import type { ReserveStartInfo, TodayDuty, TurnOutState } from '@/net/emergencyService'
import { todayDutyTableData } from './dutyLeaders'
import { followServer, quietDuty, type DutyState } from './dutyState'
import { groupsOf } from './frames'
import { toAmapGuaid, toBaiduGuaid } from './mapApps'

const name = '启动暴雨黄色预警'
const running: ReserveStartInfo = { reserve: 'yes', startId: 7, name }
/**
 * The state's '7' equals the text of `startId` 7, so the warning counts as known unless a test
 * changes one of them.
 */
const follow = (turnOut: TurnOutState, state: Partial<DutyState> = {}, reserve = {}, announce = false) =>
  followServer(
    { ...quietDuty(), warningId: '7', ...state },
    { reserve: { ...running, ...reserve }, info: { turnOut, name, taskName: '安隆市场', isNewWaterPoint: 'yes' } },
    announce,
  )

describe('the duty follows the server', () => {
  // The fixture reports a new water point in every row, yet it shows only on duty. In the member
  // row membership wins over '已到位'.
  test.each([
    ['未出勤', 'no', 'startPrepare', false, false],
    ['已出勤未到位', 'no', 'onDuty', true, true],
    ['已到位', 'no', 'onDuty', true, true],
    ['已到位', 'yes', 'hasMemberDuty', true, false],
    ['无需出勤', 'no', 'normal', false, false],
    ['已结束出勤', 'no', 'normal', false, false],
  ] as const)('%s, member: %s', (turnOut, isAffiliate, warningHandleMode, showCurrentTaskBanner, isNewWaterPoint) => {
    // Whatever the phone believed before.
    for (const before of ['startPrepare', 'onDuty', 'hasMemberDuty'] as const) {
      const next = follow(turnOut, { warningHandleMode: before }, { isAffiliate })
      expect(next).toMatchObject({ warningHandleMode, showCurrentTaskBanner, isNewWaterPoint })
    }
  })

  test('a poll names the warning, but only a visit shows its banner', () => {
    expect(follow('未出勤')).toMatchObject({ warningBannerText: name, showWarningBanner: false })
    expect(follow('未出勤', {}, {}, true).showWarningBanner).toBe(true)
  })

  test('a lifted warning offers the stand-down, in the words of its message where one came', () => {
    const lifted = { isRevocation: 'yes' }
    // No message came, so the text is built from the name: `slice(2)` cuts '启动' and '已解除' is
    // added.
    expect(follow('已到位', {}, lifted)).toMatchObject({
      showDutyEndBanner: true,
      dutyEndBannerText: '暴雨黄色预警已解除',
    })
    const told = { showDutyEndBanner: true, dutyEndBannerText: '可以撤防' }
    // The banner was already up, so its text is kept and the hidden task banner stays hidden.
    expect(follow('已到位', told, lifted)).toMatchObject({ ...told, showCurrentTaskBanner: false })
    expect(follow('已结束出勤', {}, lifted).showDutyEndBanner).toBe(false)
  })

  test('the stand-down outlasts the warning, but not the start of the next', () => {
    const onDuty = { ...follow('已到位', {}, {}, true), showDutyEndBanner: true }
    // With no warning running, everything but the stand-down banner falls back to the quiet state,
    // `warningId` included.
    const ended = followServer(onDuty, { reserve: { reserve: 'no' } }, false)
    expect(ended).toEqual({ ...quietDuty(), showDutyEndBanner: true })
    // Warning '8' differs from the empty id in `ended` and is not lifted, so the old banner goes.
    expect(follow('未出勤', ended, { startId: 8 }).showDutyEndBanner).toBe(false)
  })

  test('the mode stays when the turn-out could not be read', () => {
    expect(followServer(follow('已到位'), { reserve: running }, false).warningHandleMode).toBe('onDuty')
  })
})

describe('a frame of the socket', () => {
  // 'pong' does not parse, the object is not an array, and null and 3 have no `type`.
  test.each(['pong', '{"type":"urge"}', '[]', '[null, 3]'])('%s is ignored', (frame) => {
    expect(groupsOf(frame, 5)).toEqual([])
  })

  test('gives the first own item of each type, with the notice at the index of the user', () => {
    const frame = [
      { type: 'reserve', msg: '别人', userIds: [50, 55] },
      { type: 'urge', msg: '一', userIds: [4, '5'], webSocketInfoIds: [40, 41] },
      { type: 'dispatch', msg: '无人' },
      { type: 'urge', msg: '二', userIds: [5], webSocketInfoIds: [42] },
    ]
    // User 5 stands at index 1 as the text '5', hence notice 41; the second 'urge' is passed over.
    // Ids are compared as whole numbers, so 50 and 55 do not match.
    expect(groupsOf(JSON.stringify(frame), 5)).toEqual([
      { type: 'reserve' },
      { type: 'urge', own: { type: 'urge', msg: '一', noticeId: 41 } },
      { type: 'dispatch' },
    ])
  })
})

test('only the first coordinating body has a chief leader', () => {
  const entries: TodayDuty[] = [
    { team: '中区', grade: '分支机构' },
    { team: '外单位', grade: '其他' },
    { team: '本部', grade: '统筹机构' },
  ]
  // '中区' comes first in the input but second in the table, and '其他' is left out.
  expect(todayDutyTableData(entries).map(({ team, lines }) => [team, ...lines.map(({ role }) => role)])).toEqual([
    ['本部', '主要领导', '分管领导', undefined],
    ['中区', '带班领导', '总值', undefined],
  ])
})

test('one navigation app takes the point as it is, the other in GCJ-02 and unrounded', () => {
  expect(toBaiduGuaid('23.12,113.33')).toContain('destination=23.12,113.33&coord_type=bd09ll')
  // Demands at least nine decimals, so a link rounded to six would fail.
  expect(toAmapGuaid('23.12,113.33', true)).toMatch(
    /^iosamap:\/\/navi\?sourceApplication=appname&&lat=23\.114\d{6,}&lon=113\.323\d{6,}&dev=0&style=2$/,
  )
})
