/*
 * Starts the sandbox on the port and host from the environment, then prints its addresses and a
 * login to use. A bad port or one of the known faults at the start ends the process with one plain
 * line, while other errors are thrown on with their stack.
 */
import { accounts } from './accounts'
import { startSandbox } from './server'

/**
 * An empty PORT counts as unset, but "0" is a filled string and gets through as 0.
 */
const port = Number(process.env.PORT || 5173)
if (!Number.isInteger(port) || port < 0 || port > 65_535) {
  console.error(`PORT has to be a number up to 65535, not "${process.env.PORT}".`)
  process.exit(1)
}
// Without HOST nobody but this machine reaches the sandbox.
const host = process.env.HOST || '127.0.0.1'

const noHost = `HOST has to be an address or a name of this machine, not "${host}".`
const faults: Partial<Record<string, string>> = {
  EADDRINUSE: `Port ${port} is taken. Start on another one: PORT=${port + 1} npm start`,
  EACCES: `Port ${port} is not open to you. Start on another one: PORT=5173 npm start`,
  EADDRNOTAVAIL: noHost,
  ENOTFOUND: noHost,
  EAI_AGAIN: noHost,
}

const { address } = await startSandbox({ port, host }).catch((error: NodeJS.ErrnoException) => {
  const fault = faults[error.code ?? '']
  if (!fault) throw error
  console.error(fault)
  process.exit(1)
})
const [first] = accounts.value
console.log(`
  Velmora  ${address}/desk    the phone, and the world around it
           ${address}/        the app alone

  Sign in as ${first?.loginName} with the password ${first?.password} and the image code 0000.
`)
