import { toast } from '@/shell/dialogs'

/** What to do on the map next. It stands in the middle, where the user is looking. */
export const hint = (message: string) => void toast(message, { place: 'middle', duration: 3000 })
