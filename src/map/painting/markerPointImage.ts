import { picture } from '@/shell/pictures'

/** The small point that marks wells and the ends of traces. */
export const markerPointImage = picture('markerPoint')
