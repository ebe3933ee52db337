/*
 * Joins the services for plants, punches, station details and stations into the area of online
 * monitoring.
 */
import type { Area } from '../../area'
import { plantServices } from './plants'
import { punchServices } from './punches'
import { stationDetailServices } from './stationDetail'
import { stationServices } from './stations'

export const onlineMonitor = {
  handlers: [plantServices, punchServices, stationDetailServices, stationServices],
} satisfies Area
