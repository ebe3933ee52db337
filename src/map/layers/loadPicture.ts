import { wait } from '@/shell/wait'
import { tokenFor } from '../server/serverToken'

/** In the street the network fails for moments: so many milliseconds later, a picture is asked for once more. */
const pause = 1500

interface Options {
  /** For a server that gave one; otherwise the app's own is used. */
  token?: string
  /** The picture is no longer needed. */
  signal?: AbortSignal
}

async function load(url: string, { token, signal }: Options, again = false) {
  const sign = token ?? (await tokenFor(url, again))
  if (signal?.aborted) throw new Error('no longer wanted')
  const image = new Image()
  image.alt = ''
  signal?.addEventListener('abort', () => (image.src = ''))
  image.src = sign ? `${url}${url.includes('?') ? '&' : '?'}token=${encodeURIComponent(sign)}` : url
  await image.decode()
  return image
}

/** A picture from a map server, ready to be shown. */
export async function loadPicture(url: string, options: Options = {}): Promise<HTMLImageElement> {
  try {
    return await load(url, options)
  } catch (error) {
    if (options.signal?.aborted) throw error
    await wait(pause)
    return load(url, options, true)
  }
}
