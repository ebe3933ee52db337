import deployment from '../settings/sandbox'
import { drawDigits } from './digits'
import { newId, remember } from './state'

const minutes = 60_000
const lifetime = 5 * minutes

interface ImageCode {
  time: string
  id: string
  text: string
}

/** The codes in the pictures of the sign-in screen, newest first. */
export const imageCodes = remember<ImageCode[]>(() => [])

const base64Letter = () =>
  Buffer.from([Math.random() * 256])
    .toString('base64')
    .charAt(0)

/** Puts the runs of filler characters into the picture's text that the app cuts out again. */
function addFillers(text: string, places: readonly number[] = deployment.codeFillers): string {
  for (const place of [...places].sort((a, b) => a - b)) {
    text = text.slice(0, place) + Array.from({ length: 36 }, base64Letter).join('') + text.slice(place)
  }
  return text
}

export function newImageCode(): { code: string; img: string } {
  const text = String(Math.floor(Math.random() * 10_000)).padStart(4, '0')
  const id = newId()
  imageCodes.value = [{ time: new Date().toISOString(), id, text }, ...imageCodes.value].slice(0, 50)
  return { code: id, img: addFillers(drawDigits(text).toString('base64')) }
}

/** A code holds until its time is over, however often it is used. "0000" always does. */
export const isImageCode = (id: string, text: string) =>
  text === '0000' ||
  imageCodes.value.some((code) => code.id === id && code.text === text && Date.now() - Date.parse(code.time) < lifetime)
