/*
 * Times the sandbox itself, without a browser: two searches in an enlarged network, then a fresh
 * start of the server. The network has to be replaced before the searches. The start runs in a
 * child process, which shares no loaded modules with this one.
 */
import { execFileSync } from 'node:child_process'
import { featuresOf, network } from '../../sandbox/city/network'
import { quarters } from '../../sandbox/city/quarters'
import { near } from '../../sandbox/city/queries'
import { seedFeatures } from '../../sandbox/city/seed'
import { upstream } from '../../sandbox/city/trace'
import { atMost, type Measurement } from '../bench'

/**
 * For synchronous work only, as a promise would pass at once. A result of 0 throws, so that an
 * empty search can't count as a fast one.
 */
function timeOf(work: () => unknown) {
  const begun = performance.now()
  if (!work()) throw new Error('Nothing was found')
  return performance.now() - begun
}

/** The sandbox itself, at this machine's own speed, with 20,000 features in its working chart. */
export default (async () => {
  const more = [0, 1, 2, 3, 4].flatMap((copy) =>
    quarters.map((quarter) => ({ ...quarter, code: quarter.code + copy, south: quarter.south + copy * 1000 })),
  )
  network.value = seedFeatures(more)
  const mains = featuresOf().filter(({ fields }) => /^[a-z]{2}\d-s1$/.test(fields.usid!))
  const point = { x: 42299, y: 29939 }
  // The first query after a change files the features anew.
  near(point, 10)
  atMost(
    'Sandbox: a point query among 20,000 features',
    timeOf(() => near(point, 10).length),
    20,
  )
  atMost(
    'Sandbox: a trace up all sewers at once',
    timeOf(() => upstream(mains)),
    500,
  )

  // The output has a length only once "ready" is printed. The time includes the start of Node.js.
  const start = ['--import', 'tsx', '--eval', 'import("./sandbox/server.ts").then(() => console.log("ready"))']
  atMost(
    'Sandbox: loaded and seeded',
    timeOf(() => execFileSync(process.execPath, start).length),
    3000,
  )
}) satisfies Measurement
