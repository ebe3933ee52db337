/** A map server that wants to know who asks. */
export interface ServerLogin {
  /** Root of its services. */
  serverString: string
  tokenServiceUrl: string
  username: string
  password: string
}

interface Registration {
  login: ServerLogin
  token: Promise<string>
  /** When the token ends. */
  until: number
}

const registrations = new Map<string, Registration>()

/** A token ends while the map is in use; a new one is asked for so long before, in milliseconds. */
const ahead = 60_000

async function askForToken({ tokenServiceUrl, username, password }: ServerLogin) {
  // In the body: addresses end up in logs.
  const body = new URLSearchParams({ username, password, client: 'requestip', expiration: '60', f: 'json' })
  const answer = await fetch(tokenServiceUrl, { method: 'POST', body })
  const { token, expires } = (await answer.json()) as { token?: string; expires?: number }
  if (!token) throw new Error('no token')
  return { token, until: Number(expires) || Date.now() + 3_600_000 }
}

/** Has the app let in by a map server. Where that fails, its pictures are asked for without a token. */
export async function registerServer(login: ServerLogin): Promise<void> {
  const asked = askForToken(login)
  const registration: Registration = {
    login,
    token: asked.then(({ token }) => token).catch(() => ''),
    until: Infinity,
  }
  registrations.set(login.serverString, registration)
  try {
    registration.until = (await asked).until
  } catch {
    // The failure itself may name the login.
    console.error('地图权限认证失败！')
    registration.until = Date.now() + 2 * ahead
  }
}

/** The token for an address, or an empty text. */
export async function tokenFor(url: string): Promise<string> {
  const found = [...registrations.values()].find(({ login }) => url.startsWith(login.serverString))
  if (!found) return ''
  if (found.until - ahead < Date.now()) void registerServer(found.login)
  return registrations.get(found.login.serverString)!.token
}
