import type { Sort } from '../city/features'

/** What flows in a pipe. Strong on paper and on aerial pictures, and told apart by people who don't see red or green. */
export const waterColours: Record<Sort, string> = { 雨水: '#0a6ee0', 污水: '#c8430a', 雨污合流: '#6d1f91' }
