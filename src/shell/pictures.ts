/** Address of one of the app's own pictures, by its stem: `appHome/logo`. */
export const picture = (stem: string) => `img/${stem}.svg`
