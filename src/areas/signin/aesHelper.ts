import { ecb } from '@noble/ciphers/aes.js'
import deployment from '@settings'

const toBytes = (text: string) => new TextEncoder().encode(text)
const toText = (bytes: Uint8Array) => new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)

/** AES-128, ECB, PKCS#7, Base64: what the company's sign-in service speaks. */
export const aesHelper = {
  encrypt(text: string, key = deployment.cipherKey): string {
    return btoa(String.fromCharCode(...ecb(toBytes(key)).encrypt(toBytes(text))))
  },
  /** Throws for a text that was not made with the same key. */
  decrypt(text: string, key = deployment.cipherKey): string {
    const cipher = Uint8Array.from(atob(text), (char) => char.charCodeAt(0))
    return toText(ecb(toBytes(key)).decrypt(cipher))
  },
}

/** For the screens on which a password is changed or reset. */
export const passwordCipher = {
  encrypt: (password: string) => aesHelper.encrypt(password),
}
