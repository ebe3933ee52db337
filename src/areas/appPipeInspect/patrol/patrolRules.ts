import type { LocateInfo } from '@/location/locateHelper'
import type { Car, PatrolAreaKeyNode, PatrolAreaTask, PatrolAreaTaskView, PatrolRun } from '@/net/patrolService'
import type { Id } from '@/net/serviceTable'

/** Later fields win, so the view's `id` is the area's. */
export function getTaskDetail(task: PatrolAreaTask, keyPointInfo?: PatrolAreaKeyNode): PatrolAreaTaskView {
  const area = task.patrolArea
  return {
    ...task,
    ...area,
    ...area.pipeStat,
    ...area.auth,
    tags: (area.tags ?? []).map(({ tag }) => tag).join(),
    patrolAreaKeyNodeNumber: area.lstPatrolAreaKeyNode?.length ?? area.patrolAreaKeyNodeNumber ?? 0,
    keyPointInfo,
  }
}

/** A question to the task list that narrows nothing. */
export const everyTask = {
  company: '',
  district: '',
  region: '',
  status: '',
  tags: '',
  userId: '',
  x: 0,
  y: 0,
  keyWord: '',
  type: '',
  patrolAreaId: '',
}

const checkInRadius = 100

/** Whether a phone at this position may check in. A coordinate of 0 is no position. */
export function reachOf(keyPoint: Pick<PatrolAreaKeyNode, 'x' | 'y'>, { x, y }: Pick<LocateInfo, 'x' | 'y'>) {
  if (!Number(x) || !Number(y)) return 'unknown'
  const metres = Math.floor(Math.hypot(keyPoint.x - Number(x), keyPoint.y - Number(y)))
  return metres <= checkInRadius ? 'near' : 'far'
}

export const byCar = '车巡'

export interface StartForm {
  runType: string
  dispatchedUserNumber: string
  lstCarId: Id[]
}

export const startFault = ({ runType, dispatchedUserNumber }: StartForm) =>
  !runType ? '请选择巡视方式' : !Number(dispatchedUserNumber) ? '请输入出勤人数' : undefined

export const startFields = (form: StartForm) => ({
  ...form,
  lstCarId: form.runType === byCar ? form.lstCarId.join() : '',
})

export const carsCalled = (cars: Car[], text: string) =>
  cars.filter(({ carNumber }) => carNumber?.includes(text) || carNumber?.includes(text.toUpperCase()))

/** Adds the people and the cars as texts. */
export const withNames = (run: PatrolRun) => ({
  ...run,
  taskInfo: { ...run.taskInfo, usersStr: run.taskInfo?.users?.join(), carsStr: run.taskInfo?.cars?.join() },
})
