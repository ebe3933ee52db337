import { districts } from '../../city/places'
import { unitName } from '../../organisation'
import type { Handlers } from '../../handler'

/** What the map page asks for beside its layers. */
export const mapPageServices: Handlers = {
  /** A branch is responsible for its zone, the head office for the whole city. */
  '/vrek/problemReview/getUserDistrict': ({ user }) => {
    const branch = unitName(user.department)
    const own = districts.filter(({ zone }) => branch.startsWith(`${zone}区分公司`))
    return (own.length ? own : districts).map(({ name }) => name)
  },

  /** Nobody has found a fault yet. */
  '/vrek/problemDetail/getListByPointAndBuffer': () => [],
}
