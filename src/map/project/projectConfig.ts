import { geTolmarPath, get, getDefaultAjaxParam, RequestFailure, withQuery, type Query } from '@/net/requestLayer'
import { alert } from '@/shell/dialogs'
import type { LayerDescription, LayerNode } from '../contract'

/** A map that the server keeps for the user: what it shows, and where it begins. */
interface Project {
  id: number
  centerX: number | string
  centerY: number | string
  zoom?: number | string
}

async function ask<T>(path: string, query?: Query): Promise<T | undefined> {
  return (await get<T>(withQuery(geTolmarPath() + path, { ...getDefaultAjaxParam(), ...query }))).data
}

export const isBaseMap = ({ type, bizType }: LayerDescription) => type === 'TDT' || bizType === 'map'

/** The layers of a project by what they are for, each kind in the order of the tree. */
export function sortLayers(tree: LayerNode[]) {
  const sorted = { baseMaps: [] as LayerNode[], business: [] as LayerNode[], facilities: [] as LayerNode[] }
  const walk = (nodes: LayerNode[], group?: LayerNode['group']) => {
    for (const node of nodes) {
      const { type, layer, id, name, display, children = [] } = node
      if (type === 'Group') walk(children, { id, name, display, group })
      if (type !== 'Layer' || !layer) continue
      if (isBaseMap(layer)) sorted.baseMaps.push(node)
      else if (layer.bizType === 'biz') sorted.business.push(group ? { ...node, group } : node)
      else if (layer.type === 'HTTP' && layer.bizType === 'device') sorted.facilities.push(node)
    }
  }
  walk(tree)
  return sorted
}

export type ProjectConfig = Awaited<ReturnType<typeof loadProject>>

const layersOf = async (projectId: Project['id']) =>
  (await ask<LayerNode[]>('/project/getUserProjectLayers', { projectId })) ?? []

/** What the map of a project consists of. Rejects when the server does not answer. */
export async function loadProject(id: number) {
  // Asked for at once: over the VPN every answer takes its time.
  const expected = layersOf(id)
  expected.catch(() => {})
  const projects = (await ask<Project[]>('/project/getUserProjects')) ?? []
  const wanted = projects.find((project) => Number(project.id) === id)
  const project = wanted ?? projects[0]
  const fault = `专题[id: ${id} ]配置错误，请审核配置内容`
  if (!project) throw new RequestFailure(fault)
  if (!wanted) void alert({ message: fault })
  const tree = await (wanted ? expected : layersOf(project.id))
  const { baseMaps, business, facilities } = sortLayers(tree)
  return {
    getCenterAndZoom: () => ({
      x: Number(project.centerX),
      y: Number(project.centerY),
      zoom: Math.trunc(Number(project.zoom)) || 1,
    }),
    getBaseMapConfig: () => baseMaps,
    /** Layers of the business areas. */
    getCustomLayerConfig: () => business,
    /** Monitoring devices, a node per type. */
    getFacilityConfig: () => facilities,
    /** The whole tree. */
    getBaseConfig: () => tree,
  }
}
