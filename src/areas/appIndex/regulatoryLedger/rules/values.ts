export const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

/** What was entered as a number. An empty value is NaN, so it passes no comparison. */
export const measured = (value: unknown) => (isEmpty(value) ? NaN : Number(value))

/** The parts of a text such as "a,b". */
export const splitList = (text?: string | null) => (text ?? '').split(',').filter(Boolean)

/** A deep copy of plain data, reactive or not. */
export const copyOf = <T>(data: T): T => JSON.parse(JSON.stringify(data))
