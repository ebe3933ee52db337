import type { Call } from '../handler'
import type { Answer } from '../answer'

/** What the desk and the walks do to the sandbox, told in `sandbox/README.md`. */
export async function deskAnswer(_call: Omit<Call, 'user'>): Promise<Answer> {
  return { status: 404, type: 'application/json', body: '{}' }
}
