/*
 * Bundles the handlers for dictionaries, staff, records, orders and attendance into one area.
 */
import type { Area } from '../../area'
import { attendanceServices } from './attendance'
import { dictionaryServices } from './dictionaries'
import { orderServices } from './orders'
import { recordServices } from './records'
import { staffServices } from './staff'

export const farmInspection = {
  handlers: [dictionaryServices, staffServices, recordServices, orderServices, attendanceServices],
} satisfies Area
