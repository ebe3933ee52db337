/** What other areas need of the map on which a task is worked: the part of the city that it shows. */
export interface TaskMap {
  baseView: { readonly center: { x: number; y: number }; readonly zoom: number }
}
