import type { Plugin } from 'vite'
import { facilityPictures } from '../src/map/legend/facilityPictures.ts'
import { legendPictures } from '../src/map/legend/legendPictures.ts'

/** SVG texts by the folder that their files stand in. */
const folders = { 'img/legend': legendPictures, 'img/mapLegend/facility': facilityPictures }

const files = new Map(
  Object.entries(folders).flatMap(([folder, pictures]) =>
    Object.entries(pictures).map(([stem, svg]) => [`${folder}/${stem}.svg`, svg]),
  ),
)

/** Serves pictures that are drawn from tables as if they lay in `public/`, and puts them into the built app. */
export function drawnPictures(): Plugin {
  return {
    name: 'drawn-pictures',
    configureServer({ middlewares }) {
      middlewares.use((request, response, next) => {
        const svg = files.get(request.url?.split('?')[0]!.slice(1) ?? '')
        if (!svg) return next()
        response.setHeader('Content-Type', 'image/svg+xml')
        response.end(svg)
      })
    },
    generateBundle() {
      for (const [fileName, source] of files) this.emitFile({ type: 'asset', fileName, source })
    },
  }
}
