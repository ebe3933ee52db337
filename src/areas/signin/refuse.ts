import { toast } from '@/shell/dialogs'

/** Says what is wrong with a form, at the top, where it hides neither the fields nor the keyboard. */
export const refuse = (text: string, duration = 2000) => void toast(text, { icon: 'error', place: 'top', duration })
