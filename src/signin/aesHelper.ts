import { ecb } from '@noble/ciphers/aes.js'
import deployment from '@settings'

const bytes = (text: string) => new TextEncoder().encode(text)

/** AES-128, ECB, PKCS#7, Base64: what the company's sign-in service speaks. */
export const aesHelper = {
  encrypt(text: string, key = deployment.cipherKey): string {
    return btoa(String.fromCharCode(...ecb(bytes(key)).encrypt(bytes(text))))
  },
  /** Throws for a text that was not made with the same key. */
  decrypt(text: string, key = deployment.cipherKey): string {
    const cipher = Uint8Array.from(atob(text), (char) => char.charCodeAt(0))
    return new TextDecoder('utf-8', { fatal: true }).decode(ecb(bytes(key)).decrypt(cipher))
  },
}
