import { ensureBrowser } from './browser.mjs'
import { ensurePackages, run } from './run.mjs'

/** Parts of paths, such as `workOrderList`: only the tests and walks below them run. */
const only = process.argv.slice(2)

ensurePackages()
ensureBrowser()
if (!only.length) {
  run('npx', ['prettier', '--check', '--log-level', 'warn', '.'])
  run('npx', ['vue-tsc', '--noEmit'])
  run('npx', ['eslint', '.'])
  run('npx', ['vite', 'build', '--logLevel', 'warn'])
}
run('npx', ['vitest', 'run', '--passWithNoTests', ...only])
run('npx', ['playwright', 'test', '--pass-with-no-tests', ...only])
