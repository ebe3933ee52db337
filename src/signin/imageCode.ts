import { toast } from '@/shell/dialogs'
import deployment from '@settings'
import { signinState } from './signinState'
import { userFacade } from './userFacade'

const fillerLength = 36

/**
 * The picture of an image code as an address for `<img>`. The service hides two runs of filler characters
 * in the picture's text, which make it unreadable to whoever does not know their places.
 */
function codePicture(img: string): string {
  const [first, second] = deployment.codeFillers
  const parts = [img.slice(0, first), img.slice(first + fillerLength, second), img.slice(second + fillerLength)]
  return `data:image/jpg;base64,${parts.join('')}`
}

let codesAsked = 0

/** Loads another image code. What was read in the last one no longer counts. */
export async function getValidateCode(): Promise<void> {
  const request = ++codesAsked
  Object.assign(signinState, { safeCodePath: '', safeCodeNote: '加载中', checkcode: '' })
  try {
    const { code, img } = await userFacade.getCode()
    if (request !== codesAsked) return
    signinState.checkcodeId = code
    signinState.safeCodePath = codePicture(img)
  } catch {
    if (request !== codesAsked) return
    signinState.safeCodeNote = '加载失败，点击重试'
    void toast('获取验证码失败', { icon: 'error' })
  }
}
