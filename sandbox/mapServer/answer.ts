/*
 * Answers requests to the map server by path and parameters. `mapAnswer` lets a trouble cut in
 * first, then evens out path and parameter names; `answerFor` chooses between the token and a map
 * service, and `operate` finds the operation within that service. A `Refusal` thrown on the way
 * ends up in `mapAnswer`, which makes an error body of it.
 */
import settings from '../../settings/sandbox'
import { json, type Answer } from '../answer'
import { Refusal, type Call } from '../handler'
import { newId } from '../state'
import { troubleFor } from '../trouble'
import { describeLayer, describeService } from './describe'
import { identify, query } from './find'
import { drawExport, drawTile } from './picture'
import { rowsOf, type Row } from './service'
import { services } from './services'

type Params = Call['params']

const image = (body: string): Answer => ({ status: 200, type: 'image/svg+xml', body })

function operate(name: string, rows: Row[], operation: string, params: Params): Answer {
  if (!operation) return json(describeService(name, rows))
  if (operation === 'export') return image(drawExport(rows, params))
  if (operation === 'identify') return json(identify(rows, params))

  // The order is level, row, column: `tile/3/5/2` is row 5, column 2. Without a match all three
  // are undefined and the layer pattern gets its turn.
  const [, level, row, col] = /^tile\/(\d+)\/(\d+)\/(\d+)$/.exec(operation) ?? []
  // Still text here, so column "0" counts as found.
  if (col) return image(drawTile(rows, Number(level), Number(row), Number(col)))

  const [, id, asked] = /^(\d+)(\/query)?$/.exec(operation) ?? []
  // Layer "0" is text as well and passes. A number beyond the last row finds nothing and is
  // refused like an unknown operation.
  const layer = id && rows[Number(id)]
  if (!layer) throw new Refusal(`没有此操作或图层：${operation}`, 404)
  return json(asked ? query(layer, params) : describeLayer(layer))
}

function giveToken({ username, password }: Params) {
  const { mapServer } = settings
  if (username !== mapServer.username || password !== mapServer.password) throw new Refusal('用户名或密码错误', 400)
  return { token: newId(), expires: Date.now() + 60 * 60_000, ssl: false }
}

function answerFor(path: string, params: Params): Answer {
  if (path === 'tokens/generateToken') return json(giveToken(params))
  // A service name may contain slashes: `rest/services/a/b/MapServer/3/query` gives `a/b` and
  // `3/query`.
  const [, name = '', operation = ''] = /^rest\/services\/(.+)\/MapServer(?:\/(.*))?$/.exec(path) ?? []
  // Own keys only, or a name such as `constructor` would find what objects inherit.
  const service = Object.hasOwn(services, name) ? services[name] : undefined
  if (!service) throw new Refusal(`没有此地图服务：${path}`, 404)
  return operate(name, rowsOf(service), operation, params)
}

/** Answers for the company's map server, which goes by three addresses. Like others of its kind it refuses with 200. */
export async function mapAnswer(path: string, params: Params): Promise<Answer> {
  const refusal = (message: string, code: unknown, status = 200) =>
    json({ error: { code, message, details: [] } }, status)
  const trouble = await troubleFor(path)
  if (trouble) return refusal(trouble.reply.msg ?? '', trouble.reply.code, trouble.status)
  // Clients write the same name in small and in capital letters.
  const lowerCased = Object.fromEntries(Object.entries(params).map(([name, value]) => [name.toLowerCase(), value]))
  try {
    // Takes off `/arcgis/`, `/arcgis180/` or `/arcgis180/arcgis/`, so that `answerFor` sees one
    // kind of path.
    return answerFor(decodeURIComponent(path).replace(/^\/arcgis(180(\/arcgis)?)?\//, ''), lowerCased)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return refusal(error.message, error.code)
  }
}
