import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Plugin } from 'vite'
import { icons } from '../src/shell/icons.ts'

const sheet = 'virtual:icons.css'

interface GlyphSet {
  icons: Record<string, { body: string }>
}

const readGlyphs = () =>
  JSON.parse(
    readFileSync(createRequire(import.meta.url).resolve('@iconify-json/tabler/icons.json'), 'utf8'),
  ) as GlyphSet

/** Only a glyph's shape counts: the element's text colour fills it. */
function drawing(glyph: string, { icons: glyphs }: GlyphSet): string {
  const own = glyph.startsWith('M')
  const body = own ? `<path d="${glyph}"/>` : glyphs[glyph]?.body
  if (!body) throw new Error(`No glyph "${glyph}" in the icon set`)
  // The set repeats the pen on every line; once on the whole drawing keeps the sheet small.
  const pen = 'fill="none" stroke="currentColor" stroke-linecap="round" stroke-linejoin="round" stroke-width="2"'
  const lines = body.replaceAll(` ${pen}`, '')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" ${pen}>${lines}</svg>`.replaceAll(
    'currentColor',
    '#000',
  )
}

const dataUri = (svg: string) =>
  `data:image/svg+xml,${svg.replaceAll('"', "'").replace(/[%#<>]/g, (char) => encodeURIComponent(char))}`

/** A glyph fills a square as high as the text, 16 px unless the element says otherwise. */
const frame = `
.iconfont {
  --glyph: initial;
  display: inline-block;
  font-size: 16px;
  font-style: normal;
  line-height: 1;
}
.iconfont::before {
  content: '';
  display: block;
  width: 1em;
  height: 1em;
  background: currentColor;
  /* An unknown name shows nothing. */
  mask: var(--glyph, linear-gradient(#0000, #0000)) center / contain no-repeat;
}
`

export function writeSheet(): string {
  const set = readGlyphs()
  const rules = Object.entries(icons).map(
    ([name, glyph]) => `.icon-${name}{--glyph:url("${dataUri(drawing(glyph, set))}")}`,
  )
  return frame + rules.join('\n')
}

/** Makes `virtual:icons.css` out of the table of icons. A screen that shows icons imports it. */
export function iconSheet(): Plugin {
  return {
    name: 'icon-sheet',
    resolveId: (id) => (id === sheet ? `\0${sheet}` : undefined),
    load: (id) => (id === `\0${sheet}` ? writeSheet() : undefined),
  }
}
