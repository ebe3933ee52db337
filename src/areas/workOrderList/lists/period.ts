/** Between which times orders were raised: "YYYY-MM-DD HH:mm", or empty for no limit. */
export interface Period {
  start: string
  end: string
}

export const always = (): Period => ({ start: '', end: '' })

/** As the services want it, each minute as a whole. */
export const datesOf = ({ start, end }: Period) => ({
  dateStart: start ? `${start}:00` : undefined,
  dateEnd: end ? `${end}:59` : undefined,
})
