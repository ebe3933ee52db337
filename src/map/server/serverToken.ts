/** A map server that wants to know who asks. */
export interface ServerLogin {
  /** Root of its services. */
  serverString: string
  tokenServiceUrl: string
  username: string
  password: string
}

interface Pass {
  login: ServerLogin
  token: Promise<string>
  asked: number
  ends: number
}

/** By the root of the server. */
const passes = new Map<string, Pass>()

/** A pass ends while the map is in use. The next one is asked for so long before, in milliseconds. */
const ahead = 60_000
/** A younger one is not the reason why the server refuses something. */
const young = 10_000

async function ask({ tokenServiceUrl, username, password }: ServerLogin) {
  // In the body: addresses end up in logs.
  const body = new URLSearchParams({ username, password, client: 'requestip', expiration: '60', f: 'json' })
  const answer = await fetch(tokenServiceUrl, { method: 'POST', body })
  const { token, expires } = (await answer.json()) as { token?: string; expires?: number }
  if (!token) throw new Error('no token')
  return { token, ends: Number(expires) || Date.now() + 60 * ahead }
}

/** Has the app let in by a map server. Fulfilled in any case: without a pass the server shows what is open to all. */
export async function registerServer(login: ServerLogin): Promise<void> {
  const pass: Pass = { login, token: Promise.resolve(''), asked: Date.now(), ends: Infinity }
  pass.token = ask(login).then(
    ({ token, ends }) => {
      pass.ends = ends
      return token
    },
    () => {
      // What went wrong may name the login.
      console.error('地图权限认证失败！')
      pass.ends = 0
      return ''
    },
  )
  passes.set(login.serverString, pass)
  await pass.token
}

/** What opens an address: a token, or an empty text. After a refusal a new one is asked for. */
export async function tokenFor(url: string, refused = false): Promise<string> {
  const pass = [...passes.values()].find(({ login }) => url.startsWith(login.serverString))
  if (!pass) return ''
  const old = Date.now() - pass.asked > young && (refused || pass.ends - ahead < Date.now())
  if (old) void registerServer(pass.login)
  return passes.get(pass.login.serverString)!.token
}
