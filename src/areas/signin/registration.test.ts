import { beforeEach, expect, test, vi } from 'vitest'
import { application, applicationFault, checkLoginName, resetRegInfo } from './registration'
import { userFacade } from '@/session/userFacade'

beforeEach(resetRegInfo)

test('an application is asked for what it lacks, one thing after another', () => {
  const steps: [Partial<typeof application>, string][] = [
    [{}, '请输入姓名'],
    [{ regUserName: ' ' }, '请输入姓名'],
    [{ regUserName: '王芳' }, '无法创建登录账户，请联系管理员'],
    [{ regLoginName: 'wangfang' }, '请输入密码'],
    [{ regPassword: 'Abc12!' }, '您输入的密码过于简单，请输入8位或以上的密码'],
    [{ regPassword: 'abcdefg1' }, '密码至少需要大、小写字母、特殊字符、数字任意三类组合'],
    [{ regPassword: 'Abcdefg1', regPassword1: 'Abcdefg2' }, '两次输入的密码不一致'],
    [{ regPassword1: 'Abcdefg1' }, '请输入手机号码'],
    [{ regPhoneNum: '13811112222' }, '请选择所属单位'],
    [{ regDepartments: [200, 202] }, '请选择所属职位'],
    [{ regPositions: ['分公司', '分公司/巡查员'] }, ''],
  ]
  for (const [filledIn, lacking] of steps) {
    expect(applicationFault(Object.assign(application, filledIn))).toBe(lacking)
  }
})

test('a login name that comes late is not taken for that of another name', async () => {
  const answers: Record<string, (loginName: string) => void> = {}
  vi.spyOn(userFacade, 'checkLoginName').mockImplementation((name) => new Promise((done) => (answers[name] = done)))
  application.regUserName = '王方'
  const first = checkLoginName()
  application.regUserName = '王芳'
  const second = checkLoginName()
  answers['王芳']!('wangfang')
  await second
  answers['王方']!('wangfang2')
  await first
  expect(application.regLoginName).toBe('wangfang')
})
