import { eventBus } from '@/shell/eventBus'
import type { MenuNode } from '@/session/menu'
import { moduleRegistry } from '@/session/moduleRegistry'

/** The functions of a menu tree. A node with children is a heading, whatever code it has. */
const leaves = (nodes: MenuNode[]): MenuNode[] =>
  nodes.flatMap((node) => (node.children?.length ? leaves(node.children) : node.funUrl ? [node] : []))

export const menuRightsLoader = {
  /** Replaces the user's rights by those of a menu tree. */
  init(tree: MenuNode[]) {
    eventBus.emit('loading-start')
    const functions = leaves(tree)
    moduleRegistry.clearPermission()
    moduleRegistry.setSingleModule(functions.length === 1)
    for (const node of functions) moduleRegistry.setPermission(node.funUrl!, node)
    eventBus.emit('loading-end')
  },
}
