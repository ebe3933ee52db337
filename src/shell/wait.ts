/** Fulfilled after this many milliseconds. */
export const wait = (time: number) => new Promise<void>((done) => void setTimeout(done, time))
