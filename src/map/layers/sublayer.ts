import { markRaw } from 'vue'
import type { Sublayer } from '../contract'

/** As the map server describes it. */
export interface ServerLayer {
  id: number
  name: string
  /** -1 at the top. */
  parentLayerId: number
  defaultVisibility?: boolean
  minScale?: number
  maxScale?: number
}

export type SublayerRecord = Partial<Sublayer> & { id: number }

/** A later description from the server does not change the picture. */
const told = new Set<unknown>(['title', 'sublayers'])

/** A layer inside a picture. `changed` is called whenever somebody sets something on it. */
export function sublayer(record: SublayerRecord, changed: () => void): Sublayer {
  const usual = { title: '', visible: true, minScale: 0, maxScale: 0, definitionExpression: '' }
  return new Proxy<Sublayer>(markRaw({ ...usual, ...record }), {
    set(target, name, value) {
      const changes = Reflect.get(target, name) !== value && !told.has(name)
      Reflect.set(target, name, value)
      if (changes) changed()
      return true
    },
  })
}

/** A parent comes before its children. */
export const withChildren = (sublayers: readonly Sublayer[]): Sublayer[] =>
  sublayers.flatMap((one) => [one, ...withChildren(one.sublayers ?? [])])

/**
 * Joins what the server tells of its layers to those that somebody has declared. Without such, all of them are there.
 */
export function sublayerTree(described: ServerLayer[], declared: readonly Sublayer[], changed: () => void): Sublayer[] {
  const known = new Map(declared.map((one) => [one.id, one]))
  const childrenOf = (parent: number): Sublayer[] | undefined => {
    const children = described.filter(({ id, parentLayerId }) => parentLayerId === parent && !known.has(id))
    return children.length ? children.map(grown) : undefined
  }
  const grown = ({ id, name, defaultVisibility: visible = true, minScale = 0, maxScale = 0 }: ServerLayer): Sublayer =>
    sublayer({ id, title: name, visible, minScale, maxScale, sublayers: childrenOf(id) }, changed)

  if (!declared.length) return childrenOf(-1) ?? []
  return declared.map((one) =>
    Object.assign(one, {
      title: one.title || described.find(({ id }) => id === one.id)?.name,
      sublayers: childrenOf(one.id),
    }),
  )
}

/** The lowest of those that show at this scale: naming a folder would show all that is in it. */
export function shownIds(sublayers: readonly Sublayer[], scale: number): number[] {
  return sublayers
    .filter(({ visible, minScale, maxScale }) => visible && (!minScale || scale <= minScale) && scale >= maxScale)
    .flatMap(({ id, sublayers: children }) => (children ? shownIds(children, scale) : [id]))
}

type Conditions = Record<string, string>

/** A record of conditions by sublayer, also as JSON text. Any other text is a condition for the one it is set on. */
function conditionsIn(filter: string | Conditions | undefined, id: number): Conditions {
  if (typeof filter !== 'string') return filter ?? {}
  return filter.trim().startsWith('{') ? (JSON.parse(filter) as Conditions) : { [id]: filter }
}

/** What narrows the picture, by sublayer. An empty condition does not. */
export function layerDefs(sublayers: readonly Sublayer[]): Conditions {
  const all = withChildren(sublayers).map(({ id, definitionExpression, definitionExpressionCustom }) => ({
    ...conditionsIn(definitionExpression, id),
    ...conditionsIn(definitionExpressionCustom, id),
  }))
  return Object.fromEntries(
    all.flatMap((conditions) => Object.entries(conditions).filter(([, condition]) => condition)),
  )
}
