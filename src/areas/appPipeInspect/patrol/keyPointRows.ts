/*
 * Pairs the label of each row with the key point's field that it shows.
 */
import type { ViewRow } from '@/components/form/viewRows'
import type { PatrolAreaKeyNode } from '@/net/patrolService'

export const keyPointRows: ViewRow<PatrolAreaKeyNode>[] = [
  { label: '关键节点名称', text: 'name' },
  { label: '坐标X', text: 'x' },
  { label: '坐标Y', text: 'y' },
  { label: '地址', text: 'address' },
]
