import { readFileSync } from 'node:fs'
import { join } from 'node:path'

/** Eight seconds of moving colour bars with a counter. It stands for every lesson and every site camera. */
export const film = readFileSync(join(import.meta.dirname, 'film.mp4'))
