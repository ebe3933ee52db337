/*
 * Gives importFault an importing file and the text of its import, and compares only whether a
 * fault comes back, not its wording.
 */
import { expect, test } from 'vitest'
import { importFault } from './floors.js'

// A relative import is first resolved from the file's folder: '../../session/moduleRegistry' in
// net/pipe/ becomes session/moduleRegistry, which is above net/ and so refused.
test.each([
  ['areas/signin/signIn.ts', '@/net/requestLayer', true],
  ['areas/appIndex/page/taps.ts', '../query/tools', true],
  ['areas/appIndex/page/taps.ts', '@/areas/onlineMonitor', true],
  ['areas/appIndex/page/taps.ts', '@/areas/onlineMonitor/widgets', true],
  ['app/routes.ts', '@/areas/signin/routes', true],
  ['map/view/mapView.ts', 'ol/Map', true],
  ['net/pipe/edits.ts', '@/session/moduleRegistry', false],
  ['net/pipe/edits.ts', '../../session/moduleRegistry', false],
  ['areas/appIndex/page/taps.ts', '@/areas/onlineMonitor/facilityModel', false],
  ['areas/appIndex/routes.ts', '../signin/signIn', false],
  ['areas/appIndex/page/taps.ts', 'ol/Map', false],
  ['shell/dialogs.ts', '../../sandbox/accounts', false],
])('%s importing %s is allowed: %s', (file, imported, allowed) => {
  expect(importFault(file, imported) === undefined).toBe(allowed)
})
