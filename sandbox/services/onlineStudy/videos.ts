/*
 * Answers the app's requests for site cameras and help videos. A camera lookup returns the address
 * of the stream route below it, and that route, like the path made from each help title, answers
 * with one and the same film.
 */
import deployment from '../../../settings/sandbox'
import { helpGroups } from '../../../src/areas/safeProduction/onlineStudy/videos/helpTopics'
import { open, Raw, Refusal, takes, type Handlers } from '../../handler'
import { film } from './film'

const cameras = deployment.siteCameras.flatMap(({ camIds }) => camIds)
/** 东区分公司-4. */
const switchedOff = cameras[3]

const play = open(takes.get(() => new Raw(film, 'video/mp4')))

export const videoServices: Handlers = {
  '/workerVideo/video/find': takes.get(({ params: { cammeraId, userName }, sent, user }) => {
    // An unknown camera and a login name other than the caller's get the same refusal.
    if (!cameras.includes(cammeraId) || userName !== user.loginName) throw new Refusal('摄像头不存在')
    return cammeraId === switchedOff ? null : { httpUrl: `${sent?.host}/srv/workerVideo/stream?camera=${cammeraId}` }
  }),
  '/workerVideo/stream': play,
  ...Object.fromEntries(
    helpGroups.flatMap(({ children }) =>
      children.map(({ title }) => [encodeURI(`/helpVideo/video/app/${title}.mp4`), play]),
    ),
  ),
}
