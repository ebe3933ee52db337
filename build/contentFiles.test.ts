// @vitest-environment node
import { expect, test } from 'vitest'
import { checkContentUrl } from './contentFiles'

test('only the sandbox may fetch its content over plain http', () => {
  // The error has to name the settings file, so matching on its path also proves that the message
  // points at the right record.
  expect(() => checkContentUrl('city', 'http://content.example/www')).toThrow('settings/city.ts')
  expect(() => checkContentUrl('city', 'https://content.example/www')).not.toThrow()
  expect(() => checkContentUrl('sandbox', 'http://localhost/www')).not.toThrow()
})
