/** Fulfilled after this many milliseconds. */
export const wait = (time: number) => new Promise<void>((done) => void setTimeout(done, time))

/** Fulfilled when what has just changed is on the screen. A page in the background paints nothing and goes on. */
export async function painted() {
  await Promise.race([new Promise(requestAnimationFrame), wait(100)])
  // This is the beginning of the frame. The next task runs when it has been painted.
  await new Promise<unknown>((done) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = done
    port2.postMessage(0)
  })
}
