import type { PipeFeatureGroup } from '@/net/pipeTypes'
import { entriesOf, tables } from './entries'

const aliases = {
  pipe: '排水管道',
  canal: '沟渠',
  waterMain: '自来水给水管',
  well: '窨井',
  inlet: '雨水口',
  pipePoint: '管线点',
  tee: '三通',
  outlet: '排放口',
  gate: '闸门点',
  flapGate: '拍门',
}
type Kind = keyof typeof aliases

/** An answer's group with one feature, number "U1" with the object id 7 unless its attributes say otherwise. */
export function group(kind: Kind, attributes: Record<string, string> = {}, wkt?: string): PipeFeatureGroup {
  const fieldDetails = Object.entries({ 标识码: 'U1', 图层对象id: '7', ...attributes }).map(([key, value]) => ({
    key,
    fieldName: '',
    value,
  }))
  wkt ??= ['pipe', 'canal', 'waterMain'].includes(kind) ? 'LINESTRING (10 20,30 20)' : 'POINT (10 20)'
  const features = [{ fieldDetails, wkt, schame: 'default' as const, primaryField: 'P1' }]
  return { tableName: tables[kind], aliasName: aliases[kind], features }
}

export const entry = (...given: Parameters<typeof group>) => entriesOf([group(...given)])[0]!

/** A request as it travels: what is undefined is left out. */
export const onWire = (request: object): unknown => JSON.parse(JSON.stringify(request))
