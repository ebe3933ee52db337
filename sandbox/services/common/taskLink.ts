import { Refusal, takes, type Call, type Handlers } from '../../handler'
import { remember } from '../../state'

/** A record that counts towards the patrol or cleaning task during which it was submitted. */
interface TaskLink {
  time: string
  /** Who submitted it. */
  name: string
  task: '巡查' | '清疏'
  taskId: string
  bizType: string
  bizId: string
}

/** The newest first. */
export const taskLinks = remember<TaskLink[]>(() => [])

/** The records of one task by their kind, and the same in words: "井盖维修2宗，单元监管1宗". */
export function linkedTo(task: TaskLink['task'], taskId: string) {
  const links = taskLinks.value.filter((one) => one.task === task && one.taskId === taskId)
  const groups = [...new Set(links.map(({ bizType }) => bizType))].map((key) => ({
    key,
    value: links.filter(({ bizType }) => bizType === key).map(({ bizId }) => ({ bizId })),
  }))
  return { total: links.length, groups, counts: groups.map(({ key, value }) => `${key}${value.length}宗`).join('，') }
}

function link({ user, params: { bizType, bizId } }: Call, task: TaskLink['task'], taskId: unknown) {
  if (!bizType || !bizId || !taskId) throw new Refusal('缺少关联的任务或记录')
  taskLinks.value.unshift({
    time: new Date().toISOString(),
    name: user.name,
    task,
    taskId: String(taskId),
    bizType: String(bizType),
    bizId: String(bizId),
  })
}

export const taskLinkServices: Handlers = {
  '/vrek/inspectionPerformance/save': takes.get((call) => link(call, '巡查', call.params.patrolAreaTaskDetailId)),
  '/vrek/cleanTaskRela/save': takes.get((call) => link(call, '清疏', call.params.id)),
}
