import { read } from '../wkt'

/** For screens without a map: they only read shapes, and the map's engine stays out. */
export const $arcgisAPI = { getInstance: async () => ({ read }) }
