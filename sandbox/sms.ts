import { Refusal } from './handler'
import { remember } from './state'

const minutes = 60_000
const lifetime = 5 * minutes

interface Sms {
  time: string
  phone: string
  text: string
  code: string
  /** Somebody has typed the code in. */
  used?: boolean
}

/** The text messages that went out, newest first. */
export const sentSms = remember<Sms[]>(() => [])

/** Sends a code that its reader types into the app. */
export function sendSmsCode(phone: string) {
  if (!phone) throw new Refusal('手机号码不能为空')
  const code = String(Math.floor(Math.random() * 1_000_000)).padStart(6, '0')
  const text = `【Velmora】您的验证码是${code}，5分钟内有效，请勿告诉他人。`
  sentSms.value = [{ time: new Date().toISOString(), phone, text, code }, ...sentSms.value].slice(0, 50)
}

/** Only the last code that went to a phone counts, and only for a while. */
export function isSmsCode(phone: string, code: string): boolean {
  const last = sentSms.value.find((sms) => sms.phone === phone)
  if (last?.code !== code || Date.now() - Date.parse(last.time) >= lifetime) return false
  last.used = true
  return true
}
