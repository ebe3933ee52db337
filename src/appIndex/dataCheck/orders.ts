/** A question about the pipe network's data that somebody checks on the spot. */
export interface DataCheckOrder {
  id: string | number
  /** 1 to be assigned, 2 to be done, 3 answered, 4 to be passed on. */
  state: number
  /** The area to check. */
  wkt?: string
  [field: string]: unknown
}
