/*
 * Joins the handlers for backlog, home screen and messages into one area.
 */
import type { Area } from '../../area'
import { backlogServices } from './backlog'
import { homeServices } from './home'
import { messageServices } from './messages'

export const appHome = { handlers: [backlogServices, homeServices, messageServices] } satisfies Area
