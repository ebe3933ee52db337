/** What somebody has noted at a place of the map. */
export interface MapNote {
  objectid: number
  [field: string]: unknown
}
