/*
 * Joins the handlers for applications, known devices, sign-in and start into one area.
 */
import type { Area } from '../../area'
import { accountServices } from './accounts'
import { newDeviceServices } from './newDevice'
import { signinServices } from './signin'
import { startServices } from './start'

export const signin = { handlers: [accountServices, newDeviceServices, signinServices, startServices] } satisfies Area
