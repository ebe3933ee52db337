/*
 * Chooses the colour, legend icon and map marker of a feature from its table, sort and category.
 * The sort is turned into a file name part, which is joined to a stem for the table.
 */
import { waterColours } from '@/map/legend/planSymbols'
import { picture } from '@/shell/pictures'
import { connectionWell, sortNames, tables, type SortCode } from './entries'

/** Features look in lists as they do on the map and in its legend. */

export const colourOf = (type: SortCode) => (type === 'normal' ? 'var(--ink-soft)' : waterColours[sortNames[type]])

/**
 * `normal` borrows the mixed picture, because most stems need a water part.
 */
const waters = { rain: 'yushui', dirty: 'wushui', mix: 'heliu', normal: 'heliu' }

/**
 * Categories not listed here are drawn as `jianchajing`; 溢流口 is handled in `iconOf`, as its
 * picture has no water part.
 */
const wellStems: Partial<Record<string, string>> = {
  [connectionWell]: 'jiebojing',
  沉沙井: 'chenshajing',
  闸槽井: 'zhacaomen',
  拍门井: 'paimenjing',
  泵井: 'bengjing',
}

export interface Pictured {
  tableName: string
  type: SortCode
  pipeType?: string
}

/**
 * A 沉沙井 with dirty water gives `legend/chenshajing-wushui`; a table without a stem falls back to
 * `gxad`.
 */
export function iconOf({ tableName, type, pipeType = '' }: Pictured): string {
  const water = waters[type]
  const stems = {
    [tables.pipe]: `guandao-${water}`,
    [tables.waterMain]: `guandao-${water}`,
    [tables.canal]: `gouqu-${water}`,
    [tables.well]: pipeType === '溢流口' ? 'yiliukou' : `${wellStems[pipeType] ?? 'jianchajing'}-${water}`,
    [tables.inlet]: pipeType === connectionWell ? 'jiebojing-yushui' : 'ssk_yushui',
    [tables.outlet]: `paifangkou-${water}-changtong`,
    [tables.flapGate]: `paimen-${water}`,
    [tables.gate]: `zhamen-${water}`,
    [tables.tee]: 'santong',
  }
  return picture(`legend/${stems[tableName] ?? 'gxad'}`)
}

export const markerOf = (type: SortCode, size: number) => ({
  url: picture(`facility/${type}Pipe`),
  width: size,
  height: size,
})

/** From two on, the heading says how many there are. */
export const countedTitle = (title: string, { length }: unknown[]) => (length > 1 ? `${title}（${length}条）` : title)
