import type { Sublayer } from '../../mapServer/service'
import { marks } from '../../mapServer/styles'
import { yearUnits } from './yearUnits'

/** The units that carry a mark about this water, a little above or below their middle. */
function marked(title: string, colour: string, north: number, isAbout: (mark: string) => boolean): Sublayer {
  const features = () =>
    yearUnits.value.flatMap(({ mark = '', unitCuuid, unitCenterX, unitCenterY }) => {
      const name = mark.split(',').filter(Boolean).filter(isAbout).join('、')
      return name ? [{ path: [[unitCenterX, unitCenterY + north]], fields: { UNITCUUID: unitCuuid, name } }] : []
    })
  return { title, sublayers: [{ title: `${title}标记`, features, style: marks(colour, title[0]!) }] }
}

/** The app narrows the sublayers at the places 1 and 3. */
export const unitMarksService = [
  marked('污水', '#b4232a', 18, (mark) => !mark.startsWith('雨水')),
  marked('雨水', '#17804a', -12, (mark) => mark.startsWith('雨水')),
]
