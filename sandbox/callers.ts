import type { IncomingMessage } from 'node:http'
import { isIP } from 'node:net'
import { hostname } from 'node:os'

/** Names that lead here besides "localhost", when the sandbox is open to other machines. */
export const ownNames = (host: string) => [host, hostname(), `${hostname()}.local`]

/**
 * Whether a request comes from the sandbox's own pages, or from no page at all. Any other page that is
 * open in the same browser could send some as well; and whoever owns a name can let it lead here, so
 * that his pages look like ours.
 */
export function isOwnCaller({ headers }: IncomingMessage, names: string[]): boolean {
  const address = headers.host ?? ''
  const name = address
    .replace(/:\d+$/, '')
    .replace(/^\[(.*)\]$/, '$1')
    .toLowerCase()
  const known = name === 'localhost' || isIP(name) > 0 || names.some((own) => own.toLowerCase() === name)
  return known && (headers.origin === undefined || headers.origin.split('://')[1] === address)
}
