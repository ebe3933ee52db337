import { joinTables, type Area } from '../area'
import * as areas from './areas'

export const allAreas: Area[] = Object.values(areas)

/** All that the sandbox answers. */
export const handlers = joinTables(allAreas.flatMap((area) => area.handlers))
