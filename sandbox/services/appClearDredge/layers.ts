/*
 * Draws orders and risk records on the map as three services. Their features are functions that
 * read the stored records when called, so a changed order shows without anything being rebuilt.
 */
import type { MapService } from '../../mapServer/service'
import { areas, marks } from '../../mapServer/styles'
import { extentOfRange, pathOf } from './facilities'
import { allOrders, type Order } from './orders'
import { risks } from './pipeRecords'

/**
 * Each line becomes a feature of its own, and all lines of one call share the same fields object.
 */
const pipes = (lines: Order['lines'], fields = {}) => lines.map((line) => ({ path: pathOf(line), fields }))
const thick = (colour: string) => areas({ colour, opacity: 0, outline: 4 })

export const orderLinesService: MapService = [
  {
    title: '清疏管线',
    features: () => allOrders().flatMap(({ record, lines }) => pipes(lines, { REPORTID: record.id })),
    style: thick('#8a5a00'),
  },
]

export const orderPositionsService: MapService = [
  {
    title: '工单位置',
    features: () =>
      allOrders().map((order) => {
        // The centre of the order's extent is also what the order list measures distance from, so
        // marks and sorting agree.
        const { x, y } = extentOfRange(order).center
        return { path: [[x, y]], fields: { REPORTID: order.record.id } }
      }),
    style: marks('#8a5a00', '清'),
  },
]

export const earthRiskService: MapService = [
  { title: '地陷管网', features: () => risks.value.flatMap(({ lines }) => pipes(lines)), style: thick('#7a3b9a') },
]
