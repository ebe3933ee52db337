/** The pages that a pager offers: a run around the present one. */
export function pageNumbers(page: number, pages: number, max = 4) {
  const length = Math.min(max, pages)
  const first = Math.max(1, Math.min(page - Math.floor((max - 1) / 2), pages - length + 1))
  return Array.from({ length }, (_, at) => first + at)
}
