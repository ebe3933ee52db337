import deployment from '@settings'
import type { ServerConfig } from '../../settings/deployment'

/** The servers of this build's deployment. Screens reach them through the request layer. */
export const serverConfig: Readonly<ServerConfig> = Object.freeze(deployment.servers)
