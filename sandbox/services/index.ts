import type { Handlers } from '../handler'

/** All that the sandbox answers. An area adds its file here. */
export const handlers: Handlers = {}
