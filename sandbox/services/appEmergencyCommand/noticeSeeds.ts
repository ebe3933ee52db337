/*
 * Fills one leader's list of notices with a message of each type, for trying out how the phone
 * shows and answers them. The handover and the two dispatches are entered as pending requests too,
 * so that their notices have something to answer.
 */
import type { EcMessage } from '../../../src/net/emergencyService'
import { now, timeText } from '../../clock'
import { remember } from '../../state'
import { addDispatch } from './dispatch'
import { addHandOver } from './handOver'
import { storeNotice } from './notices'
import { placeNamed } from './places'

/** 魏岚 has not looked at her phone: she has a notice of every type. Those that turn out need a running warning. */
remember(() => {
  const userId = 2108
  const { oid, x, y } = placeNamed('安隆市场')
  const crew = { persons: 5, equidCount: 2, carCount: 1, mainCars: '粤A·D1004', otherCars: '', videoNo: '' }
  // This has to come before the list, as the `meet` message below carries the id that it gives.
  const toMeetId = addHandOver(2156, userId)
  // The order here is the order in time, oldest first.
  const messages: EcMessage[] = [
    { type: 'reserve', msg: '启动暴雨黄色预警，请各应急队伍立即出勤布防' },
    { type: 'reserveChange', msg: '预警升级为暴雨橙色预警' },
    { type: 'free', msg: '请配置本班各小组的出勤类型' },
    {
      type: 'meet',
      msg: '夏雨请求与您交接班，任务点：安隆市场',
      toMeetId,
      teamType: '标准组',
      positionId: oid,
      x,
      y,
      ...crew,
    },
    { type: 'handlemeet', msg: '杜航拒绝了您的交接班申请' },
    { type: 'cancelmeet', msg: '任捷已取消交接班申请' },
    { type: 'arrive', msg: '您已到达安隆市场附近，请上报到位情况' },
    addDispatch(userId, placeNamed('东涌小学门前'), 'dispatch'),
    addDispatch(userId, placeNamed('体育中心南门'), 'request'),
    { type: 'goback', msg: '任务已完成，请返回安隆市场', pointId: oid, ...crew },
    { type: 'urge', msg: '请尽快上报现场情况' },
    { type: 'extra', msg: '请额外出动，到达后上报临时布防点' },
    { type: 'leadExtra', msg: '指挥中心已安排蒋涛额外出动' },
    { type: 'revocationReserve', msg: '暴雨橙色预警已解除，可以撤防' },
    { type: 'endreserve', msg: '暴雨橙色预警已结束' },
  ]
  // The notices lie ten minutes apart: the first is 20 × 10 = 200 minutes old, the last, at index
  // 14, 60 minutes.
  for (const [at, message] of messages.entries()) storeNotice(userId, message, timeText(now() - (20 - at) * 600_000))
})
