/*
 * Gathers the exported areas and joins their handlers into the one table that requireDeclared
 * takes.
 */
import { joinTables, type Area } from '../area'
import { requireDeclared } from '../handler'
import * as areas from './areas'

export const allAreas: Area[] = Object.values(areas)

/** All that the sandbox answers. */
export const handlers = requireDeclared(joinTables(allAreas.flatMap((area) => area.handlers)))
