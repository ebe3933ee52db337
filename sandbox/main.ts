import { accounts } from './accounts'
import { startSandbox } from './server'

const port = Number(process.env.PORT ?? 5173)
// Without HOST nobody but this machine reaches the sandbox.
const host = process.env.HOST ?? '127.0.0.1'

const { address } = await startSandbox({ port, host })
const [first] = accounts.value
console.log(`
  Velmora  ${address}/desk    手机和它周围的世界
           ${address}/        只有应用

  账户 ${first?.loginName}  密码 ${first?.password}  图形验证码 0000
`)
