/** The same work, but a call while one is under way does nothing: a button tapped twice sends once. */
export function oneAtATime<A extends unknown[]>(work: (...given: A) => Promise<unknown>) {
  let underWay = false
  return async (...given: A): Promise<void> => {
    if (underWay) return
    underWay = true
    try {
      await work(...given)
    } finally {
      underWay = false
    }
  }
}
