/*
 * Joins the log and statistics handlers into one sandbox area.
 */
import type { Area } from '../../area'
import { logServices } from './logs'
import { statisticServices } from './statistics'

export const appWorkLog = { handlers: [logServices, statisticServices] } satisfies Area
