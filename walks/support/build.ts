import { build } from 'vite'

/** Where the pages lie that the walks open. `SITE` keeps two runs on one machine apart. */
export const site = process.env.SITE ?? '.cache/walks'

export default async function buildPages() {
  await build({ mode: 'walks', logLevel: 'warn', build: { outDir: site, emptyOutDir: true } })
}
