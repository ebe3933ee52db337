import { painted } from '@/shell/wait'
import { whenIdle } from '@/shell/whenIdle'

let kit: Promise<typeof import('./chartKit')> | undefined

/** The code that draws. After a failure it is asked for again. */
export const loadCharts = () =>
  (kit ??= import('./chartKit').catch((error: unknown) => {
    kit = undefined
    throw error
  }))

/** For a menu that leads to charts: brings their code and runs it in while the user still chooses. */
export function bringCharts() {
  const ignore = () => {}
  whenIdle(() => void (kit ?? loadCharts().then(({ rehearse }) => whenIdle(rehearse))).catch(ignore))
}

let lastTurn = Promise.resolve()

/** Callers go on one by one, each after the screen has been painted again. */
export const nextTurn = () => (lastTurn = lastTurn.then(painted))
