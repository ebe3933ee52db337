import type { Path } from '../../src/map/geometry'
import type { MapNote } from '../../src/net/gridCoordService'
import { branchAt } from '../city/places'
import { remember } from '../state'

export const spotNoOf = (objectid: number) => `BZ${String(objectid).padStart(5, '0')}`

const seed = (line: Pick<MapNote, 'objectid' | 'x' | 'y' | 'problemtype' | 'mark' | 'spot'>): MapNote => ({
  spotNo: spotNoOf(line.objectid),
  problem: '',
  address: '泰城路',
  operater: '李伟',
  ...line,
})

/** What people have noticed in the street and written on the map. Their photos lie with the other files. */
export const mapNotes = remember<MapNote[]>(() => [
  seed({ objectid: 1, x: 42760, y: 30170, problemtype: '窨井', mark: '井盖跳动、异响', spot: '一般' }),
  seed({ objectid: 2, x: 42905, y: 30204, problemtype: '雨水口', mark: '孔眼堵塞;积水', spot: '紧急' }),
  seed({ objectid: 3, x: 40320, y: 30170, problemtype: '管线', mark: '淤积', spot: '较紧急' }),
])

/** Each branch sees its own, by `COMPANY`. */
export const noteFeatures = () =>
  mapNotes.value.map(({ x, y, mark, spot, objectid }) => ({
    path: [[x, y]] as Path,
    fields: { objectid: String(objectid), mark, spot, COMPANY: branchAt({ x, y }) },
  }))
