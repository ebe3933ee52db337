import { readdirSync, readFileSync } from 'node:fs'
import { chromium } from '@playwright/test'
import { build } from 'vite'
import { startSandbox } from '../sandbox/server'
import { resetSandbox } from '../sandbox/state'
import { benchOf, type Measurement } from './bench'
import { findBrowser } from './browser.mjs'

/**
 * Prints how much the app loads and how long people wait, on a phone four times slower than this machine. The figures
 * are there to be reached and kept; no test fails on them. `npm run measure -- map` runs the files of that name alone.
 */
const only = process.argv.slice(2)
const folder = new URL('./measurements/', import.meta.url)
const files = readdirSync(folder).filter((file) => !only.length || only.some((name) => file.startsWith(name)))

async function serve(mode: string) {
  const site = `.cache/measure-${mode}`
  await build({ mode, logLevel: 'error', build: { outDir: site, emptyOutDir: true } })
  return startSandbox({ port: 0, host: '127.0.0.1', site })
}

// The pages with samples take a build of their own.
const needsSamples = files.some((file) => readFileSync(new URL(file, folder), 'utf8').includes('samples'))
const app = await serve('production')
const samples = needsSamples ? await serve('walks') : undefined
const browser = await chromium.launch({ executablePath: findBrowser() })
const bench = benchOf(browser, { app: app.address, samples: samples?.address ?? '' })

for (const file of files) {
  const { default: measure } = (await import(`./measurements/${file}`)) as { default: Measurement }
  resetSandbox()
  try {
    await measure(bench)
  } catch (error) {
    console.error(`${file} could not be measured: ${(error as Error).message}`)
    process.exitCode = 1
  }
  await Promise.all(browser.contexts().map((context) => context.close()))
}

await browser.close()
app.close()
samples?.close()
