/*
 * Measures two waits on the farm map, one after the other on the same page: for its first complete
 * picture, and for the facilities under a tap.
 */
import { places, showFarmMap, startReport, tapPlace } from '../../walks/farmInspection/steps'
import { atMost, timeUntil, type Measurement } from '../bench'
import { firstPicture } from '../mapPictures'

export default (async ({ signedIn }) => {
  const page = await signedIn('nwxunjian')
  const picture = await firstPicture(page, () => showFarmMap(page))
  atMost('First complete picture of the farm map', picture, 2000)

  await startReport(page, '巡检记录上报')
  // The tap has to land where NW-1 is found.
  const awaited = { shown: '.facility', text: 'NW-1', answer: 'queryPipeLayerFeatureByPoint' }
  atMost(
    'The facilities under a tap, after the answer',
    await timeUntil(page, awaited, () => tapPlace(page, places.near)),
    100,
  )
}) satisfies Measurement
