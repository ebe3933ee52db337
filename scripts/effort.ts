import type { CDPSession } from '@playwright/test'

/** Milliseconds that a page keeps the processor busy. What else this machine has to do does not count. */
export async function effort(phone: CDPSession, work: () => Promise<unknown>) {
  await phone.send('Performance.enable', { timeDomain: 'threadTicks' })
  const spent = async () =>
    (await phone.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
  const before = await spent()
  await work()
  return (await spent()) - before
}
