/*
 * Lists the body cameras and plays a test film for each. Opening a video turns a stream id into a
 * port, and the film is served under a path with that same port, so both must be worked out by the
 * same function.
 */
import settings from '../../../settings/sandbox'
import type { BodyCameraEntry } from '../../../src/net/emergencyService'
import { open, Raw, Refusal, takes, type Handlers } from '../../handler'
import { testFilm } from './testFilm'

/** Cameras 11 to 18 are free to take; the crews that the sandbox plays carry those from 21 on. */
const codes = [11, 12, 13, 14, 15, 16, 17, 18, 21, 22, 23, 24, 25]

const streamId = (code: number) => `440106000013200000${code}`
/**
 * Gives every camera its own port: 11 becomes 9011.
 */
const portOf = (code: number) => 9000 + code

export const videoNoOf = (code: number) => `domain=gzps&puid=P00${code}&GBtdid=${streamId(code)}`

export const cameras: BodyCameraEntry[] = codes.map((code) => ({
  equipmentId: code,
  videoOrder: `${settings.bodyCameraUrlPrefix}?${videoNoOf(code)}`,
}))

export const cameraServices: Handlers = {
  '/emg/equipment/searchAll': takes.form(() => cameras),

  '/emg/turnOutVideoRecord/openVideo': takes.form(({ params }) => {
    // The whole stream id must match; an unknown one is answered as a camera that is offline.
    const code = codes.find((other) => streamId(other) === params.videoId)
    if (!code) throw new Refusal('执法仪不在线')
    return { port: portOf(code) }
  }),

  // The relay asks for no session.
  ...Object.fromEntries(
    codes.map((code) => [
      `/live/${portOf(code)}/watch/live/live.flv`,
      open(takes.get(() => new Raw(testFilm(code), 'video/x-flv'))),
    ]),
  ),
}
