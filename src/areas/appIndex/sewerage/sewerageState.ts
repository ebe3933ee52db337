import { shallowRef } from 'vue'
import type { GridPoint } from '@/net/pipeTypes'
import type { SewageUserWellRlt } from '@/net/sewerageService'
import { onUserChange } from '@/shell/session'

const wells = shallowRef<SewageUserWellRlt[]>([])
let formPosition: GridPoint | undefined
let problemPosition: GridPoint | undefined
onUserChange(() => {
  wells.value = []
  formPosition = problemPosition = undefined
})

/** What a screen hands back to the form that opened it. A form forgets a position as soon as it has taken it. */
export const sewerageState = {
  /** Of the household that is being edited: stored hook-ups, and wells that were only picked. */
  getWellData: () => wells.value,
  setWellData: (list: SewageUserWellRlt[]) => void (wells.value = list),
  pushWellData: (well: SewageUserWellRlt) => void (wells.value = [...wells.value, well]),

  getResetFormInfo: () => formPosition,
  setResetFormInfo: (point?: GridPoint) => void (formPosition = point),
  getResetProblemFormInfo: () => problemPosition,
  setResetProblemFormInfo: (point?: GridPoint) => void (problemPosition = point),
}
