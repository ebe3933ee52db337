import { createCipheriv } from 'node:crypto'
import deployment from '@settings'
import { expect, test } from 'vitest'
import { aesHelper } from './aesHelper'

const texts = [
  '',
  'Velmora2024',
  'fifteen letters',
  'sixteen letters!',
  '排水管网，井盖 №7 🙂',
  '\uFEFF开头',
  'x'.repeat(5000),
]

test.each(texts)('a text comes back as it was: %.20s', (text) => {
  expect(aesHelper.decrypt(aesHelper.encrypt(text))).toBe(text)
})

test('the server reads what the app encrypts', () => {
  for (const text of texts) {
    const peer = createCipheriv('aes-128-ecb', deployment.cipherKey, null)
    expect(aesHelper.encrypt(text)).toBe(peer.update(text, 'utf8', 'base64') + peer.final('base64'))
  }
})

test('a text under another key is refused, not misread', () => {
  const foreign = aesHelper.encrypt('{"loginDateStr":"2024-05-06 08:00"}', 'another-key-0000')
  expect(() => aesHelper.decrypt(foreign)).toThrow()
  expect(() => aesHelper.decrypt('no Base64!')).toThrow()
})
