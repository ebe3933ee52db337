import type { PipeFeature } from '../pipeTypes'

/** What a feature says under a caption, such as "标识码"; an empty text where it says nothing. */
export const fieldOf = ({ fieldDetails }: PipeFeature, caption: string): string =>
  fieldDetails.filter(({ key }) => key === caption).at(-1)?.value ?? ''
