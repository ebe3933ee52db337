import { reactive } from 'vue'
import type { OrgOption } from '@/session/userStore'

/**
 * What the sign-in screen shows and the start-up chain knows. It lies outside the screen, since both
 * outlive a change of user.
 */
export const signinState = reactive({
  /** The chain has come far enough for somebody to sign in. */
  loginComplete: false,
  appVersion: '',

  userName: '',
  password: '',
  /** The image code: its id, its picture, and what the user reads in it. */
  checkcodeId: '',
  safeCodePath: '',
  /** What stands in the picture's place while there is none. */
  safeCodeNote: '点击获取验证码',
  checkcode: '',

  /** Trees to choose from in a registration. */
  departments: [] as OrgOption[],
  positions: [] as OrgOption[],

  /** Hot update of the app's content. */
  showUpdatePercentage: false,
  updatePercentage: 0,
  updateStatus: '' as '' | 'warning' | 'success',

  /** A new device: the code that was sent to this number has to be typed. */
  checkUserCodeVisible: false,
  userPhone: '',
})
