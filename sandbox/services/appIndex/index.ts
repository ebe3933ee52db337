/*
 * Gathers the handlers of data checks, notes, pipes, the map project and search into one area for
 * the sandbox.
 */
import type { Area } from '../../area'
import { dataCheckServices } from './dataCheck'
import { noteServices } from './notes'
import { pipeServices } from './pipes'
import { projectServices } from './project'
import { searchServices } from './search'

export const appIndex = {
  handlers: [dataCheckServices, noteServices, pipeServices, projectServices, searchServices],
} satisfies Area
