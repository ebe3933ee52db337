import { get, getPath } from '@/net/requestLayer'

export const workVideoService = {
  /** A stream's address without its scheme. A camera that is switched off answers without `data`. */
  registerVideoUrl: (parameter: { cammeraId: string; userName: string }) =>
    get<{ httpUrl: string } | null>(getPath({ id: 'registerVideoUrl', parameter })),
}
