/*
 * Wraps a handler so that it runs only for users whose menu, searched through all its levels,
 * holds at least one of the given codes.
 */
import { Refusal, type Handler } from '../../handler'
import { menuOf, type MenuNode } from '../../menu'

const codesIn = (nodes: MenuNode[] = []): string[] =>
  nodes.flatMap(({ funUrl, children }) => [funUrl, ...codesIn(children)])

/** Refuses everybody whose menu holds none of these rights. */
export const withRight =
  (rights: string[], handler: Handler): Handler =>
  (call) => {
    if (!codesIn(menuOf(call.user)).some((code) => rights.includes(code))) throw new Refusal('没有操作权限', 403)
    return handler(call)
  }
