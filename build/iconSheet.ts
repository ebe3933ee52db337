import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import svgpath from 'svgpath'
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

function pathsOf(glyph: string, { icons: glyphs }: GlyphSet): string[] {
  if (glyph.startsWith('M')) return [glyph]
  const paths = glyphs[glyph]?.body.matchAll(/ d="([^"]+)"/g)
  if (!paths) throw new Error(`No glyph "${glyph}" in the icon set`)
  return [...paths].map(([, path]) => path!)
}

/**
 * All glyphs side by side, after an empty square. A browser builds a whole document for each SVG picture, so a picture
 * for each glyph would hold up every screen that shows new ones. It goes through the whole strip for each icon that it
 * paints, so a glyph is a single element without a transform. Only the shapes count: the text colour fills them.
 */
function strip(glyphs: string[]): string {
  const set = readGlyphs()
  const moved = (path: string, at: number) =>
    svgpath(path)
      .translate(24 * (at + 1))
      .round(3)
      .toString()
  const lines = glyphs.map(
    (glyph, at) =>
      `<path d="${pathsOf(glyph, set)
        .map((path) => moved(path, at))
        .join('')}"/>`,
  )
  const size = `viewBox="0 0 ${24 * (glyphs.length + 1)} 24" preserveAspectRatio="none"`
  const pen = 'fill="none" stroke="#000" stroke-linecap="round" stroke-linejoin="round" stroke-width="2"'
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size} ${pen}>${lines.join('')}</svg>`
}

const dataUri = (svg: string) =>
  `data:image/svg+xml,${svg.replaceAll('"', "'").replace(/[%#<>]/g, (char) => encodeURIComponent(char))}`

/** A glyph fills a square as high as the text, 16 px unless the element says otherwise. */
const frame = (glyphs: string[]) => `
.iconfont {
  /* An unknown name shows the empty square. */
  --glyph: 0;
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
  mask-image: url("${dataUri(strip(glyphs))}");
  mask-size: ${glyphs.length + 1}00% 100%;
  mask-position: calc(var(--glyph) * 100% / ${glyphs.length}) 0;
}
`

export function writeSheet(): string {
  const rules = Object.keys(icons).map((name, at) => `.icon-${name}{--glyph:${at + 1}}`)
  return frame(Object.values(icons)) + rules.join('\n')
}

/** Makes `virtual:icons.css` out of the table of icons. A screen that shows icons imports it. */
export function iconSheet(): Plugin {
  return {
    name: 'icon-sheet',
    resolveId: (id) => (id === sheet ? `\0${sheet}` : undefined),
    load: (id) => (id === `\0${sheet}` ? writeSheet() : undefined),
  }
}
