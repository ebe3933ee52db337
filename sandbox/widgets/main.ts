/*
 * Hands `WidgetsPage` to `showSamples` as soon as the module loads.
 */
import { showSamples } from '../samplePage'
import WidgetsPage from './WidgetsPage.vue'

showSamples(WidgetsPage)
