import { CityMap } from './cityMap'
import { MapView } from './mapView'

/** An empty map of 400 × 800 pixels in the middle of the city. Tests have no layout that would give it a size. */
export function openView() {
  const container = document.createElement('div')
  container.style.cssText = 'border: 0px solid; padding: 0px'
  Object.defineProperties(container, { offsetWidth: { value: 400 }, offsetHeight: { value: 800 } })
  document.body.append(container)
  const map = new CityMap()
  return { map, view: new MapView({ container, map, center: { x: 42795, y: 30184 }, zoom: 11 }) }
}

/** Time for the map to be drawn. */
export const drawn = () => new Promise((done) => setTimeout(done, 60))
