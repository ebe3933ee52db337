import { timeText } from '../../clock'
import { remember } from '../../state'

interface Remark {
  userName: string
  description: string
  systemTime: string
}

/** What was said about orders of both work flows, by `workNo`, the newest first. */
const trails = remember(() => new Map<string, Remark[]>())

export const trailOf = (workNo: unknown) => trails.value.get(String(workNo)) ?? []

export const addRemark = (workNo: unknown, userName: string, description: string, systemTime = timeText()) =>
  trails.value.set(String(workNo), [{ userName, description, systemTime }, ...trailOf(workNo)])
