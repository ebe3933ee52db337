import dayjs from 'dayjs'
import type { CoverRepairDictEntry } from '@/net/coverRepairService'
import type { Id } from '@/net/serviceTable'
import type { Order } from '../order'

/** Why a well may not be given to a contractor now: an earlier repair, or the order's own project, is under warranty. */
export function warrantyRefusal(order: Order, history: Order[], projects: CoverRepairDictEntry[], now = dayjs()) {
  function byWindow(project: string | undefined, id?: Id) {
    const { ext1, ext2 } = projects.find(({ code }) => code === project) ?? {}
    if (!ext1 || !ext2 || now.isBefore(ext1, 'day') || now.isAfter(ext2, 'day')) return undefined
    return `该井盖处于质保期中（工单编号：${id})，${ext1}起至${ext2}内不可再次派单。`
  }

  function byEarlierOrder({ belongProject, id }: Order) {
    if (belongProject !== 'project02') return byWindow(belongProject, id)
    // This project's contract fixed its warranty before the dictionary held such windows.
    if (!now.isAfter('2023-10-24 00:00:00') || now.isAfter('2024-10-23 23:59:59')) return undefined
    return `该井盖处于保修期中（工单编号：${id}），2023年10月24日起至2024年10月23日内不可再次派单。`
  }

  const outsourced = history.filter(({ dispatchWayStr }) => dispatchWayStr === '外委')
  return outsourced.map(byEarlierOrder).find(Boolean) ?? byWindow(order.belongProject, 0)
}
