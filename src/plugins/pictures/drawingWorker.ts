/*
 * Draws each picture posted to the worker; a failure is posted as undefined.
 */
import { draw, type Drawing } from './drawing'

addEventListener('message', async ({ data }: MessageEvent<Drawing>) => {
  postMessage(await draw(data).catch(() => undefined))
})
