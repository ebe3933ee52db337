import { dataCheckService, type AreaUser, type Handover } from './dataCheckService'
import type { DataCheckOrder } from './orders'

export interface AreaPeople {
  people: AreaUser[]
  /** Nobody, when the head is none of them. */
  head?: AreaUser
}

/** Who can check an order: the people of the patrol area that it lies in. */
export async function askPeople({
  pqName,
  district,
}: Pick<DataCheckOrder, 'pqName' | 'district'>): Promise<AreaPeople> {
  const { pqSysUserList, pzSysUser } = (await dataCheckService.getDistrictsUserList({ pqName, district })) ?? {}
  const people = pqSysUserList ?? []
  return { people, head: people.find(({ userId }) => String(userId) === String(pzSysUser?.userId)) }
}

/** The same for several orders, index for index. Every area is asked for once. */
export function askPeopleOf(orders: DataCheckOrder[]): Promise<AreaPeople[]> {
  const areas = new Map<string, Promise<AreaPeople>>()
  return Promise.all(
    orders.map((order) => {
      const area = `${order.district}/${order.pqName}`
      const asked = areas.get(area) ?? askPeople(order)
      areas.set(area, asked)
      return asked
    }),
  )
}

/** Those who can check all of the orders. */
export const commonPeople = ([first, ...others]: AreaPeople[]): AreaUser[] =>
  (first?.people ?? []).filter(({ userId }) =>
    others.every(({ people }) => people.some((other) => other.userId === userId)),
  )

/** Orders with their new holders, as they are sent. */
export const postList = (orders: DataCheckOrder[], receiverOf: (index: number) => AreaUser) =>
  JSON.stringify(
    orders.map(({ id }, index): Handover => {
      const { userId, userName } = receiverOf(index)
      return { id, defaultUserId: userId, defaultUserName: userName }
    }),
  )
