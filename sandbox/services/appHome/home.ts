import manifest from '../../../package.json' with { type: 'json' }
import { takes, type Handlers } from '../../handler'
import { menuOf } from '../../menu'

/** What the home screen is made of. */
export const homeServices: Handlers = {
  '/tolmar/sysUser/getUserMenuByRootNodeClassify': takes.form(({ user }) => menuOf(user)),

  '/gateway/vrek/versionInfo/getCurUserVersionDetail': takes.get(() => ({
    versionInfo: manifest.version,
    versionDetail: '优化登录流程;首页打开更快;提示信息更清楚',
  })),
}
