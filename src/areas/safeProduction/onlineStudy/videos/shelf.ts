export interface ShelfVideo {
  title: string
  descibe?: string
}

export interface ShelfGroup<V extends ShelfVideo> {
  label: string
  children: V[]
}

/**
 * What the pane shows after a change of the search text: hits, or nothing for the group. A text without hits leaves
 * the view as it was, so that the group does not vanish under a typing mistake.
 */
export function resultsAfter<V extends ShelfVideo>(
  text: string,
  groups: ShelfGroup<V>[],
  before?: V[],
): V[] | undefined {
  if (!text) return undefined
  const hits = groups
    .flatMap(({ children }) => children)
    .filter(({ title, descibe = '' }) => title.includes(text) || descibe.includes(text))
  return hits.length || before ? hits : undefined
}
