import { readdirSync } from 'node:fs'
import { ensureBrowser } from './browser.mjs'
import { ensurePackages, run } from './run.mjs'

/** Names of folders or files, such as `workOrderList`, or parts of paths: only the tests and walks there run. */
const only = process.argv.slice(2)

/**
 * The files of an ending that were asked for. A bare name has to be a whole one: `sewerage` is not `sewerageLedger`.
 * @param {string[]} folders
 * @param {string} ending
 */
function chosen(folders, ending) {
  const files = folders.flatMap((folder) =>
    readdirSync(new URL(`../${folder}/`, import.meta.url), { recursive: true, encoding: 'utf8' })
      .map((path) => `${folder}/${path.replaceAll('\\', '/')}`)
      .filter((path) => path.endsWith(ending)),
  )
  const isMeant = (/** @type {string} */ path) =>
    only.some((name) => (name.includes('/') ? path.includes(name) : path.split(/[/.]/).includes(name)))
  return files.filter(isMeant)
}
const tests = chosen(['src', 'sandbox', 'build'], '.test.ts')
const walks = chosen(['walks'], '.walk.ts')
if (only.length && !tests.length && !walks.length) {
  console.error(`No test and no walk lies below ${only.join(' or ')}.`)
  process.exit(1)
}

ensurePackages()
ensureBrowser()
if (!only.length) {
  run('npx', ['prettier', '--check', '--log-level', 'warn', '.'])
  run('npx', ['vue-tsc', '--noEmit'])
  run('npx', ['eslint', '.'])
  run('node', ['scripts/build.mjs', '.cache/build'])
}
if (!only.length || tests.length) run('npx', ['vitest', 'run', ...tests])
if (!only.length || walks.length) run('npx', ['playwright', 'test', ...walks])
