/** A text as the map server's conditions take it. */
export const quoted = (text: string) => `'${text.replaceAll("'", "''")}'`

/** Problem points of these districts. Without any, of all. */
export const inDistricts = ([first, ...others]: string[]) =>
  first ? `district= ${quoted(first)}${others.map((name) => `or district=${quoted(name)}`).join('')}` : ''

/** Notes of the user's branch. The head office sees all. */
export function ofBranch(label: string): string {
  return !label || label.endsWith('本部') ? '' : `COMPANY like ${quoted(`${label.replace('分公司', '')}%`)}`
}
