/** What a record has to be like: for each field one value, or several of which it has one. */
export type Like<R extends object> = { [K in keyof R]?: R[K] | readonly R[K][] }

export const isLike = <R extends object>(record: R, like: Like<R>) =>
  Object.entries(like).every(([field, wanted]) => [wanted].flat().includes(record[field as keyof R]))

/** One line of the table that says who may act on an order, and when. */
export interface Grant<R extends object> {
  when: Like<R>
  /** Any of them will do. */
  roles: readonly string[]
}

/** Whether any line of the table lets somebody with these roles act on the order as it is. */
export const mayAct = <R extends object>(grants: Grant<R>[], order: R, held: readonly string[]) =>
  grants.some(({ when, roles }) => roles.some((role) => held.includes(role)) && isLike(order, when))
