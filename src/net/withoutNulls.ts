function tidy(value: unknown, required: string[]): unknown {
  if (Array.isArray(value)) return value.filter((item) => item !== null).map((item) => tidy(item, required))
  if (typeof value !== 'object' || value === null) return value ?? undefined
  const fields = Object.entries(value).filter(([name, field]) => field !== null || required.includes(name))
  return Object.fromEntries(fields.map(([name, field]) => [name, tidy(field, required) ?? '']))
}

/**
 * For a member whose records declare what is unknown as optional, while the server sends null for it. Nulls are
 * left out, so that default values apply; a null among the `required` texts becomes an empty text.
 */
export const withoutNulls =
  <A extends unknown[], R>(member: (...given: A) => Promise<R>, ...required: string[]) =>
  async (...given: A) =>
    tidy(await member(...given), required) as R
