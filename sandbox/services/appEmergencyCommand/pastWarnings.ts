/*
 * Puts four finished warnings into the shared records, each with its three steps and the turn-outs
 * that `playCrews` plays for it. They are added oldest first, the order those lists keep.
 */
import dayjs from 'dayjs'
import { minute, now, timeText } from '../../clock'
import { remember } from '../../state'
import { playCrews } from './crews'
import { turnOuts, warnings, type WarningLevel } from './records'

const past: [daysAgo: number, level: WarningLevel][] = [
  [26, '黄色'],
  [17, '红色'],
  [9, '橙色'],
  [2, '黄色'],
]

// None runs on the first morning: the desk starts one.
remember(() => {
  for (const [index, [daysAgo, level]] of past.entries()) {
    // The first began 26 days ago at 13:00, the last two days ago at 16:00.
    const began = dayjs(now())
      .subtract(daysAgo, 'day')
      .startOf('day')
      .add(13 + index, 'hour')
    const after = (minutes: number) => began.valueOf() + minutes * minute
    const step = (minutes: number, changeType: '启动' | '撤防' | '解除') => ({
      time: timeText(after(minutes)),
      changeType,
      msg: `${changeType}暴雨${level}预警`,
      operator: '苏晴',
    })
    const startId = 701 + index
    warnings.value.push({
      startId,
      level,
      name: `启动暴雨${level}预警`,
      startTime: timeText(after(0)),
      endTime: timeText(after(200)),
      lifted: true,
      steps: [step(0, '启动'), step(180, '撤防'), step(200, '解除')],
    })
    // The last step comes 90 minutes after the start in the first warning, but 135 in the fourth,
    // still before the stand-down at 180.
    playCrews(
      startId,
      (step) => after([5, 25, 40, 90 + index * 15][step]!),
      () => true,
    )
  }
  for (const turnOut of turnOuts.value) turnOut.state = '已结束出勤'
})
