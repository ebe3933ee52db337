import { existsSync, rmSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { ensurePackages } from './run.mjs'

const name = process.env.DEPLOYMENT ?? 'sandbox'
/** @param {string} path */
const here = (path) => fileURLToPath(new URL(`../${path}`, import.meta.url))
const record = here(`settings/${name}.ts`)
/** The tests build too, and must leave alone what was built for phones. */
const folder = process.argv[2] ?? 'dist'

// Whatever goes wrong, nobody may take an earlier build for this one.
rmSync(here(folder), { recursive: true, force: true })
if (!existsSync(record)) {
  console.error(`There is no settings/${name}.ts. DEPLOYMENT names the record that the build carries.`)
  process.exit(1)
}

ensurePackages()
const { build, runnerImport } = await import('vite')
try {
  const { module: rules } = await runnerImport(here('build/contentFiles.ts'))
  const { module } = await runnerImport(record)
  const { standInPhone } = /** @type {import('../build/contentFiles')} */ (rules).checkedRecord(name, module)
  await build({ logLevel: 'warn', build: { outDir: folder } })
  console.log(`${folder}/ is built. It carries settings/${name}.ts${standInPhone ? ', with the stand-in phone' : ''}.`)
} catch (error) {
  console.error(/** @type {Error} */ (error).message)
  process.exit(1)
}
