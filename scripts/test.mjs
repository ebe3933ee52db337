import { ensureBrowser } from './browser.mjs'
import { ensurePackages, run } from './run.mjs'

ensurePackages()
ensureBrowser()
run('npx', ['vue-tsc', '--noEmit'])
run('npx', ['eslint', '.'])
run('npx', ['vite', 'build', '--logLevel', 'warn'])
run('npx', ['vitest', 'run'])
run('npx', ['playwright', 'test'])
