import { accounts } from './accounts'
import { startSandbox } from './server'

const port = Number(process.env.PORT ?? 5173)
// Without HOST nobody but this machine reaches the sandbox.
const host = process.env.HOST ?? '127.0.0.1'

const { address } = await startSandbox({ port, host }).catch((error: NodeJS.ErrnoException) => {
  if (error.code !== 'EADDRINUSE') throw error
  console.error(`端口 ${port} 已被占用。换一个端口启动：PORT=${port + 1} npm start`)
  process.exit(1)
})
const [first] = accounts.value
console.log(`
  Velmora  ${address}/desk    手机和它周围的世界
           ${address}/        只有应用

  账户 ${first?.loginName}  密码 ${first?.password}  图形验证码 0000
`)
