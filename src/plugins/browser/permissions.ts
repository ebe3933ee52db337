/*
 * Plays the phone's permission service: the state of each permission lives in the stored answers,
 * and a question to the user can turn 'ask' into 'granted'.
 */
import { readAnswers, setAnswers, type Permission } from './answers'
import { askUser } from './askUser'
import type { BrowserPlugin } from './plugin'

const questions: Record<Permission, string> = {
  WRITE_EXTERNAL_STORAGE: '允许“Velmora”访问手机上的照片和文件吗？',
  ACCESS_COARSE_LOCATION: '允许“Velmora”获取大致位置吗？',
  ACCESS_FINE_LOCATION: '允许“Velmora”获取精确位置吗？',
}

function answerTo(permission: Permission) {
  const answer = readAnswers().permissions[permission]
  if (answer === 'error') throw new Error('权限服务没有响应')
  return answer
}

export const permissions: BrowserPlugin = {
  missing: () => readAnswers().permissions.missing,
  actions: {
    check: (permission: Permission) => answerTo(permission) === 'granted',
    async request(permission: Permission) {
      // Only 'ask' leads to a question. A no stores nothing, so the next request asks again.
      if (answerTo(permission) === 'ask' && (await askUser(questions[permission]))) {
        setAnswers({ permissions: { [permission]: 'granted' } })
      }
      // Read anew, because the grant may just have been stored.
      return answerTo(permission) === 'granted'
    },
  },
}
