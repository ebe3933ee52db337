import type { Step } from '@/components/workflow/step'
import type { StoredReport } from '@/net/emergencyService'
import type { Id } from '@/net/serviceTable'

/** The server's last entry comes first, under the highest number. */
const latestFirst = <S extends Step>(steps: S[]) => steps.map((step, at) => ({ ...step, number: at + 1 })).reverse()

export const reportSteps = (reports?: StoredReport[] | null) =>
  latestFirst(
    (reports ?? []).map(({ id, reportTime, state, waterHeight, ...told }): Step & { id: Id } => ({
      id,
      title: reportTime,
      state,
      tone: state === '有积水' ? 'danger' : 'plain',
      lines: [
        ['水深', waterHeight && state !== '无积水' ? `${waterHeight}cm` : ''],
        ['积水原因', state === '有积水' ? told.reason || '-' : ''],
        ['处理措施', told.handle],
        ['交通情况', told.traff],
        ['当前位置', state === '在路上' ? told.roadName || '-' : ''],
        ['详情', told.remark],
      ],
    })),
  )

/** A message is a date, a time and a text. One that does not begin so is shown as it is. */
export const messageSteps = (messages?: string[] | null) =>
  latestFirst(
    (messages ?? []).map((message): Step => {
      const [, time, text = message] = /^(\d\S* \d\S*) (.+)$/s.exec(message) ?? []
      return { title: time, lines: [['', text]] }
    }),
  )
