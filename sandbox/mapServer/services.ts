import { networkService } from './network'
import type { MapService } from './service'

/** What the map server draws, by the path of each service. An area adds its own here. */
export const services: Record<string, MapService> = {
  run: networkService('default'),
  standard: networkService('standard'),
}
