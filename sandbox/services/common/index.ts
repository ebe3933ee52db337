/*
 * Joins the handler tables of five shared services, from coordinates to task links, into one area.
 */
import type { Area } from '../../area'
import { coordinateServices } from './coordinates'
import { dictionaryServices } from './dictionaries'
import { fileServices } from './files'
import { geocoderServices } from './geocoder'
import { taskLinkServices } from './taskLink'

export const common = {
  handlers: [coordinateServices, dictionaryServices, fileServices, geocoderServices, taskLinkServices],
} satisfies Area
