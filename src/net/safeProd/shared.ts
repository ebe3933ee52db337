import type { Id } from '../serviceTable'

/** An entry of a dictionary, as pickers show it. */
export interface DictOption {
  text: string
  value: Id
}

/** The people of an organisation unit, as pickers show them. */
export interface UserGroup {
  text: string
  option: { userName: string; userId: Id }[]
}

/**
 * What people declare, check in at and report hazards on. Projects: 1 pipe repair, 2 dredging of a pump station,
 * 3 work on equipment, 4 other. Operations: 5 pump station, 6 gate station, 7 patrol of pipes, 8 their dredging.
 */
export type DeclareChildType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** Its class: 1 project, 2 pump station, 3 gate station, 4 pipe-maintenance team. */
export type InfoType = 1 | 2 | 3 | 4
