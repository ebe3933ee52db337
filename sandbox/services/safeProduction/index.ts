/*
 * Gathers the handlers of this area into one list. The imports without names matter for what they
 * do on loading: the seeds put the first hazards in place.
 */
import type { Area } from '../../area'
import './accounts'
import { hazardListServices } from './hazards/lists'
import { reportingServices } from './hazards/reporting'
import './hazards/seeds'
import { hazardStepServices } from './hazards/steps'
import { homeServices } from './home'
import { projectDictServices } from './projectDict'
import { relationServices } from './relations'

export const safeProduction = {
  handlers: [
    homeServices,
    projectDictServices,
    relationServices,
    reportingServices,
    hazardStepServices,
    hazardListServices,
  ],
} satisfies Area
