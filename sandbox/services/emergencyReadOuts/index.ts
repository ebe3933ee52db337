import type { Area } from '../../area'
import { historyServices } from './histories'
import { safetyServices } from './safety'
import { statisticsServices } from './statistics'
import { weatherServices } from './weather'

/** All but the weather is computed from the records of the emergency command. */
export const emergencyReadOuts = {
  handlers: [historyServices, safetyServices, statisticsServices, weatherServices],
} satisfies Area
