import type { Call, Handlers } from './handler'

/** What an area brings to the sandbox. Its `services/<area>/index.ts` exports one. */
export interface Area {
  handlers: Handlers[]
  /** What the area's desk panel shows. It joins the answer of `GET /desk/api/state`. */
  deskState?: () => object
  /** Steps that happen outside the app, by their address below `/desk/api/`. An answer comes back beside the state. */
  deskActions?: Record<string, (params: Call['params']) => object | void>
}

/** Makes one table of many. A name that two of them hold is an error: one entry would silently hide the other. */
export function joinTables<T>(tables: Record<string, T>[]): Record<string, T> {
  const joined: Record<string, T> = {}
  for (const [name, entry] of tables.flatMap((table) => Object.entries(table))) {
    if (Object.hasOwn(joined, name)) throw new Error(`Two handlers for ${name}`)
    joined[name] = entry
  }
  return joined
}
