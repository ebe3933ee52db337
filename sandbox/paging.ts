import type { Paged } from '../src/net/serviceTable'

/** The page that somebody asks for, as every server cuts it. */
export function pageOf<T>(found: T[], { pageNumber = 1, pageSize = 10 }: Record<string, unknown>): Paged<T> {
  const [page, size] = [Number(pageNumber), Number(pageSize)]
  return {
    records: found.slice((page - 1) * size, page * size),
    totalPage: Math.ceil(found.length / size),
    totalRecord: found.length,
  }
}

/** Whether a value passes a filter: one of several separated by commas, or any where the filter is empty. */
export const among = (filter: unknown, value: unknown) => !filter || String(filter).split(',').includes(String(value))
