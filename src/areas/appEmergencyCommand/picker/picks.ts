import { getDistance, lngLat, type LngLat } from '@/map/street/places'
import type { Id } from '@/net/serviceTable'
import type { LocatedPoint } from '../map/dutyPoints'

export type HandleMode = 'addPoint' | 'updatePoint' | 'chooseNewPoint' | 'newRoad'

export interface PickerQuery {
  handleMode?: HandleMode
  /** The task point that is to be moved. */
  x?: number | null
  y?: number | null
  /** Of the dispatch that is the crew's task. */
  updateCurrlocationInfo?: { pointId?: Id } | null
}

/** The map's centre, a place that a search found, or one of the server's points. */
export interface Picked {
  x: number
  y: number
  name?: string
  type?: string
  oid?: Id
  /** One of the server's points: its name cannot be changed. */
  isSystemPoint?: boolean
}

const addForm = {
  tips: '请在地图上选择上报的点新增',
  title: '上报点新增',
  label: '上报点名称',
  placeholder: '请输入上报点名称',
}

export const modes: Record<HandleMode, typeof addForm & { headTitle?: string; offersHistory?: boolean }> = {
  addPoint: { ...addForm, offersHistory: true },
  chooseNewPoint: addForm,
  updatePoint: {
    ...addForm,
    tips: '请在地图上选择新的任务地点',
    title: '修改任务地点',
    label: '任务名称',
    headTitle: '修改任务地点',
    offersHistory: true,
  },
  newRoad: {
    tips: '请在地图上选择新增的道路',
    title: '新增上报道路',
    label: '上报道路名称',
    placeholder: '请输入上报道路名称',
  },
}

export const systemPoint = ({ x, y, name, type, oid }: LocatedPoint): Picked => ({
  x,
  y,
  name,
  type,
  oid,
  isSystemPoint: true,
})

/** The first historical risk point under 50 m away, even where a later one is nearer. */
export const autoSearchNearbyPoint = (points: LocatedPoint[], centre: LngLat) =>
  points.find(({ type, x, y }) => type === '历史风险点' && getDistance(centre, lngLat([x, y])) < 50)

/** Only a historical risk point is sent under its own id. */
export const pointRecord = ({ x, y, type, oid }: Picked, name: string, otherwise: Id = 0) => ({
  name,
  x,
  y,
  oid: type === '历史风险点' ? oid! : otherwise,
})
