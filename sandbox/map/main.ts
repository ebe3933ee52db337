/*
 * Passes the map page to `showSamples` as soon as the module loads.
 */
import { showSamples } from '../samplePage'
import MapPage from './MapPage.vue'

showSamples(MapPage)
