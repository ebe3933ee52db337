import type { IncomingMessage } from 'node:http'
import { expect, test } from 'vitest'
import { isOwnCaller } from './callers'

test.each([
  ['localhost:5173', undefined, true],
  ['localhost:5173', 'http://localhost:5173', true],
  ['[::1]:5173', 'http://[::1]:5173', true],
  ['192.168.1.7:5173', 'http://192.168.1.7:5173', true],
  ['Desk.lan:5173', 'http://Desk.lan:5173', true],
  // Another page of the same browser, or one without an address of its own.
  ['localhost:5173', 'http://localhost:8080', false],
  ['localhost:5173', 'https://elsewhere.example', false],
  ['localhost:5173', 'null', false],
  // A name that somebody else has led here.
  ['elsewhere.example:5173', 'http://elsewhere.example:5173', false],
  ['elsewhere.example:5173', undefined, false],
])('a request to %s from a page of %s: %s', (host, origin, own) => {
  expect(isOwnCaller({ headers: { host, origin } } as IncomingMessage, ['desk.lan'])).toBe(own)
})
