/*
 * Lets people without a session apply for an account or reset a lost password. An application
 * waits in its own list until approve turns it into an account, and until then its login name and
 * phone count as taken. A reset needs two steps: an SMS code is sent to the owner of the account,
 * then the new password comes back with that code and an image code.
 */
import { passwordFault } from '../../../src/session/passwordRules'
import { accounts, findAccount, person } from '../../accounts'
import { open, Refusal, takes, type Call, type Handlers } from '../../handler'
import { isImageCode } from '../../imageCodes'
import { freeLoginName } from '../../loginNames'
import { companies, positionTree, type OrganisationNode } from '../../organisation'
import { isSmsCode, sendSmsCode } from '../../sms'
import { newId, remember } from '../../state'
import { typed } from './signin'

/** What somebody asked an account for, until an administrator has approved it. */
interface Application {
  time: string
  name: string
  loginName: string
  /**
   * Already decrypted by typed, because approve passes it on unchanged and sign-in compares it
   * with decrypted text.
   */
  password: string
  department: number
  position: string
  phone: string
}

export const applications = remember<Application[]>(() => [])

/**
 * Pending applications count as well, so that two people cannot apply for the same login name or
 * phone.
 */
const known = () => [...accounts.value, ...applications.value]
const isTaken = (name: string) => known().some(({ loginName }) => loginName === name)

/**
 * Only nodes without children are returned. A node with an empty list of children yields nothing,
 * not even itself.
 */
const lowest = (nodes: OrganisationNode[]): OrganisationNode[] =>
  nodes.flatMap((node) => (node.children ? lowest(node.children) : node))

/** The application becomes an account that can sign in, with the menu of a newcomer. */
export function approve(name: string) {
  const application = applications.value.find(({ loginName }) => loginName === name)
  if (!application) throw new Refusal(`没有此申请：${name}`, 400)
  // The application leaves its list as the account is added, so the name is not known twice and
  // cannot be approved again.
  applications.value = applications.value.filter((other) => other !== application)
  accounts.value.push(person({ ...application, id: newId(), menus: ['gwdt', 'aqsc/*'] }))
}

/** The account that all three belong to: whoever knows only some of them gets nowhere. */
function ownerOf({ loginName, department, phone }: Call['params']) {
  const account = findAccount(loginName)
  // The department arrives as text and is compared as a number.
  const fits = account && account.department === Number(department) && account.phone === phone
  // Without the test for a phone, an empty one would match an account that has none.
  return fits && phone ? account : undefined
}

/** How people without a session come to an account, and back to one whose password they have lost. */
export const accountServices: Handlers = {
  '/vrek/registerApply/checkLoginName': open(
    takes.get(({ params }) => {
      if (!params.name) throw new Refusal('姓名不能为空')
      return freeLoginName(params.name, isTaken)
    }),
  ),

  '/vrek/registerApply/checkPhone': open(
    takes.get(({ params }) => {
      // Blank phones are skipped, or a request without one would match any account that has none
      // either.
      const earlier = known().find(({ phone }) => phone && phone === params.phone)
      return earlier && { loginName: earlier.loginName }
    }),
  ),

  '/vrek/registerApply/save': open(
    takes.get(({ params }) => {
      const { name, loginName, position, phone } = params
      const [password, department] = [typed(params.password), Number(params.department)]
      if (!name || !loginName || isTaken(loginName)) throw new Refusal('登录账户不可用')
      if (password !== typed(params.checkPass) || passwordFault(password)) throw new Refusal('密码不符合要求')
      // A 1 and ten more digits, such as 13900001234, not yet used by an account or an
      // application.
      if (!/^1\d{10}$/.test(phone) || known().some((other) => other.phone === phone))
        throw new Refusal('手机号码不可用')
      // Only the lowest level can be chosen, so the id of a company that has departments under it
      // is refused.
      if (!lowest(companies).some(({ id }) => id === department)) throw new Refusal('所属单位不存在')
      if (!lowest(positionTree).some((known) => known.name === position)) throw new Refusal('所属职位不存在')
      const time = new Date().toISOString()
      applications.value = [{ time, name, loginName, password, department, position, phone }, ...applications.value]
      // The answer leaves out the password.
      return { name, loginName, department, position, phone }
    }),
  ),

  '/vrek/pipeUserManager/sendSmsCode': open(
    takes.get(({ params }) => {
      const owner = ownerOf(params)
      if (owner) sendSmsCode(owner.phone)
      return { success: Boolean(owner) }
    }),
  ),

  '/vrek/pipeUserManager/smsModifyPassword': open(
    takes.form(({ params }) => {
      const [owner, password] = [ownerOf(params), typed(params.newPassword)]
      if (!isImageCode(params.vcode, params.vtext)) throw new Refusal('验证码错误或已过期')
      // An unknown owner and a wrong code get the same answer.
      if (!owner || !isSmsCode(owner.phone, params.phoneCode)) throw new Refusal('短信验证码错误或已过期')
      if (passwordFault(password)) throw new Refusal('密码不符合要求')
      // Changes the stored account itself, so the next sign-in already compares with the new
      // password.
      owner.password = password
    }),
  ),
}
