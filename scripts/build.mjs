import { existsSync, rmSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { ensurePackages } from './run.mjs'

const name = `settings/${process.env.DEPLOYMENT ?? 'sandbox'}.ts`
const record = fileURLToPath(new URL(`../${name}`, import.meta.url))

// Whatever goes wrong, nobody may take an earlier build for this one.
rmSync(new URL('../dist', import.meta.url), { recursive: true, force: true })
if (!existsSync(record)) {
  console.error(`There is no ${name}. DEPLOYMENT names the record that the build carries.`)
  process.exit(1)
}

ensurePackages()
const { build, runnerImport } = await import('vite')
try {
  await build({ logLevel: 'warn' })
  const { module } = await runnerImport(record)
  const { standInPhone } = /** @type {{ default: import('../settings/deployment').Deployment }} */ (module).default
  console.log(`dist/ is built. It carries ${name}${standInPhone ? ', with the stand-in phone' : ''}.`)
} catch (error) {
  console.error(/** @type {Error} */ (error).message)
  process.exit(1)
}
