import { toast } from '@/shell/dialogs'
import deployment from '@settings'
import { signinState } from './signinState'
import { userFacade } from '@/session/userFacade'

/** What a form keeps of its image code, under the names of the sign-in form. */
export type ImageCode = Pick<typeof signinState, 'checkcodeId' | 'safeCodePath' | 'safeCodeNote' | 'checkcode'>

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

/** Gives a form its way to another image code. What was read in the last one no longer counts. */
export function imageCodeFor(form: ImageCode): () => Promise<void> {
  let codesAsked = 0
  return async () => {
    const request = ++codesAsked
    Object.assign(form, { safeCodePath: '', safeCodeNote: '加载中', checkcode: '' })
    try {
      const { code, img } = await userFacade.getCode()
      if (request !== codesAsked) return
      form.checkcodeId = code
      form.safeCodePath = codePicture(img)
    } catch {
      if (request !== codesAsked) return
      form.safeCodeNote = '加载失败，点击重试'
      void toast('获取验证码失败', { icon: 'error' })
    }
  }
}

/** Loads another image code into the sign-in form. */
export const getValidateCode = imageCodeFor(signinState)
