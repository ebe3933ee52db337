import { sumOf } from '@/components/figures'
import type { PipeFeature, PipeFeatureGroup } from '@/net/pipeTypes'
import { isDrain, sorts, tables } from '../facility/entries'
import type { LinkedFeature, StoredLinks } from './fixLedgerService'

/** The tables whose features can be linked, in the order in which they are sent. */
const linkable = [tables.pipe, tables.canal, tables.well, tables.inlet]

/** A tapped feature also tells what a new entry begins with. */
export type Selected = LinkedFeature & { usid?: string; spot?: string }

function selectedOf({ wkt, fieldDetails }: PipeFeature, layer: string): Selected {
  const fields = Object.fromEntries(fieldDetails.map(({ fieldName, value }) => [fieldName, value]))
  const { cuuid = '', sort, height, length, material, usid, spot } = fields
  const width = layer === tables.pipe ? fields.d_s : fields.width
  return {
    layer,
    cuuid,
    wkt,
    sort,
    width,
    height,
    length,
    material,
    usid,
    spot,
    subType: fields.subtype || fields.subType,
  }
}

const inTableOrder = <F extends Pick<LinkedFeature, 'layer'>>(features: F[]) =>
  linkable.flatMap((table) => features.filter(({ layer }) => layer === table))

export const selectionOf = (links?: StoredLinks): Selected[] =>
  inTableOrder([...(links?.lines ?? []), ...(links?.points ?? [])])

/** For each table the first feature of the answer decides: selected, it is taken back; otherwise all are added. */
export function afterTap(selection: Selected[], groups: PipeFeatureGroup[]): Selected[] {
  for (const { tableName, features } of groups) {
    if (!linkable.includes(tableName)) continue
    const answered = features.map((feature) => selectedOf(feature, tableName))
    const held = (feature?: Selected) =>
      selection.find(({ layer, cuuid }) => layer === tableName && cuuid === feature?.cuuid)
    const takenBack = held(answered[0])
    selection = takenBack
      ? selection.filter((feature) => feature !== takenBack)
      : [...selection, ...answered.filter((feature) => !held(feature))]
  }
  return selection
}

export type Link = Pick<LinkedFeature, 'layer' | 'cuuid'>
export const linksOf = (selection: Link[]): Link[] =>
  inTableOrder(selection).map(({ layer, cuuid }) => ({ layer, cuuid }))

/** By kind of water, and within it whole numbers in rising order before the other keys as they come. */
function grouped(features: Selected[], keyOf: (feature: Selected) => string) {
  const rank = (key: string) => (/^(0|[1-9]\d*)$/.test(key) ? Number(key) : Number.MAX_SAFE_INTEGER)
  return sorts.flatMap((sort) => {
    const alike = inTableOrder(features).filter((feature) => feature.sort === sort)
    return [...new Set(alike.map(keyOf))]
      .sort((one, other) => rank(one) - rank(other))
      .map((key) => ({ sort, key, members: alike.filter((feature) => keyOf(feature) === key) }))
  })
}

export const pipeDataOf = (selection: Selected[]) =>
  grouped(
    selection.filter(({ layer }) => isDrain(layer)),
    ({ layer, width, height }) => (layer === tables.canal ? [width, height].join() : String(width ?? '')),
  ).map(({ sort, key, members }) => ({ sort, width: key, length: sumOf(members.map(({ length }) => length)) }))

export const pointDataOf = (selection: Selected[]) =>
  grouped(
    selection.filter(({ layer }) => !isDrain(layer)),
    ({ subType }) => subType ?? '',
  ).map(({ sort, key, members }) => ({ sort, type: key, count: members.length }))
