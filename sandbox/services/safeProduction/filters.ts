/** Whether a filter of values separated by commas lets this one through. An empty filter lets all through. */
export const among = (list: unknown, value: unknown) => !list || String(list).split(',').includes(String(value))
