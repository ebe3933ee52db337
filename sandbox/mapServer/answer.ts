import { json, type Answer } from '../answer'
import { Refusal, type Call } from '../handler'
import { baseMaps } from './baseMaps/index'
import { Frame } from './frame'
import { drawPicture } from './picture'
import { rowsOf } from './service'
import { services } from './services'
import { picture } from './svg'
import { tileExtent, tileSize } from './tiling'

const image = (body: string, headers?: Answer['headers']): Answer => ({ status: 200, type: 'image/svg+xml', body, headers })

function tile(name: string, address: string): Answer {
  const [level = 0, row = 0, col = 0] = address.split('/').map(Number)
  const extent = tileExtent(level, row, col)
  const draw = baseMaps[name]
  if (!extent || !draw) throw new Refusal('没有此切片', 404)
  const frame = new Frame(extent, tileSize, tileSize)
  return image(picture(tileSize, tileSize, frame, draw(frame)))
}

function operate(path: string, params: Call['params']): Answer {
  const [, name = '', operation = ''] = /^rest\/services\/(.+)\/MapServer(?:\/(.*))?$/.exec(path) ?? []
  if (operation.startsWith('tile/')) return tile(name, operation.slice(5))
  const service = Object.hasOwn(services, name) ? services[name] : undefined
  if (!service) throw new Refusal(`没有此地图服务：${path}`, 404)
  const rows = rowsOf(service)
  if (!operation) {
    return json({
      mapName: name,
      layers: rows.map(({ id, title, parent, children }) => ({
        id, name: title, parentLayerId: parent, subLayerIds: children.length ? children : null,
        defaultVisibility: true, minScale: 0, maxScale: 0,
      })),
    })
  }
  if (operation === 'export') return image(drawPicture(rows, params))
  throw new Refusal(`没有此操作：${operation}`, 404)
}

/** Answers for the company's map server, which goes by several addresses. It refuses with HTTP 200, too. */
export function mapAnswer(path: string, params: Call['params']): Answer {
  const lowerCased = Object.fromEntries(Object.entries(params).map(([name, value]) => [name.toLowerCase(), value]))
  try {
    return operate(decodeURIComponent(path).replace(/^\/arcgis(180(\/arcgis)?)?\//, ''), lowerCased)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return json({ error: { code: error.code, message: error.message, details: [] } })
  }
}
