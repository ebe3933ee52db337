import type { Id } from '../../../src/net/serviceTable'
import { seedPhotos } from '../common/seedPhotos'

/** Puts photos beside an order, beginning with the picture that suits their kind. */
export function addPhotos(bizId: Id, bizType: string, count = 1) {
  const first = bizType.endsWith('_sc') ? 1 : bizType.endsWith('_jn') ? 2 : 0
  seedPhotos({ server: 'iot', bizId, bizType, count, first })
}
