import { markRaw, reactive } from 'vue'
import type { LayerNode, LayerTree, LayerTreeNode } from '../contract'
import { isBaseMap } from './projectConfig'

interface TickedLayers extends LayerTree {
  /** Updates the tick of a layer that was shown or hidden by other means, without calling `ticked`. */
  follow: (funId: string, checked: boolean) => void
}

/** Some of what is in a folder is ticked. */
export const isPartlyChecked = ({ checked, childNodes }: LayerTreeNode): boolean =>
  !checked && childNodes.some((node) => node.checked || isPartlyChecked(node))

/**
 * The project's layers with their ticks, and `ticked` is told of each that changes. Base maps are left out: of them one
 * always shows.
 */
export function layerTree(layers: LayerNode[], ticked: (node: LayerNode, checked: boolean) => void): TickedLayers {
  const all: LayerTreeNode[] = []

  const grow = (nodes: LayerNode[]): LayerTreeNode[] =>
    nodes.flatMap((data) => {
      const { type, layer, children = [] } = data
      if (type === 'Layer') {
        if (!layer || isBaseMap(layer)) return []
        return add({ data: markRaw(data), checked: layer.display !== 0, expanded: false, childNodes: [] })
      }
      const place = all.length
      const childNodes = grow(children)
      return childNodes.length ? add(folder(data, childNodes), place) : []
    })
  function add(plain: LayerTreeNode, place = all.length) {
    const node = reactive(plain)
    all.splice(place, 0, node)
    return node
  }
  const roots = grow(layers)

  function tick(node: LayerTreeNode, checked: boolean) {
    const before = node.checked
    for (const child of node.childNodes) tick(child, checked)
    node.checked = checked
    if (before !== checked) ticked(node.data, checked)
  }
  const getNode = (name: string) => all.find(({ data }) => data.name === name)

  return {
    roots,
    tick,
    getNode,
    getAllNodes: () => [...all],
    getCheckedNodes: () => all.filter(({ checked }) => checked).map(({ data }) => data),
    setChecked(name, checked) {
      const node = getNode(name)
      if (node) tick(node, checked)
    },
    follow(funId, checked) {
      const node = all.find(({ data }) => data.layer?.funId === funId)
      if (node) node.checked = checked
    },
  }
}

/** Ticked is a folder when all in it is. */
const folder = (data: LayerNode, childNodes: LayerTreeNode[]): LayerTreeNode => ({
  data: markRaw(data),
  expanded: false,
  childNodes,
  get checked() {
    return childNodes.every(({ checked }) => checked)
  },
  set checked(_) {
    // Follows from what is in it.
  },
})
