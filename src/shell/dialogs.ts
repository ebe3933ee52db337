import { markRaw, reactive, type Component } from 'vue'
import { wait } from './wait'

/**
 * Everything that speaks to the user from above the screens: toasts, lasting notices, questions, the
 * spinner, locked overlays. Screens call the functions; `DialogHost.vue` draws what stands here.
 */

export type Icon = 'success' | 'error' | 'warning'

export interface Toast {
  id: number
  text: string
  icon?: Icon | 'loading'
  /** `title` floats over the title bar, where it covers no field and no question; `top` is a band across it. */
  place: 'title' | 'top' | 'middle' | 'bottom'
  /** The user has acted since: the next toast takes its place. */
  outdated?: boolean
  /** So many times it has been said whose time is not over yet. */
  times?: number
}

export interface Dialog {
  id: number
  title?: string
  message: string
  icon?: Icon
  confirmText: string
  /** Without it there is only one way on. */
  cancelText?: string
  /** The main button destroys something. */
  danger?: boolean
  /** Asks for a text; `value` is what the user typed so far. */
  field?: { placeholder?: string; value: string }
  /** Stands below the message. Not reactive: `markRaw`. */
  body?: Component
  /** Both buttons decide something, so the back key and Escape press neither. */
  needsTap?: boolean
  /** Lies above everything else, whatever is open. */
  urgent?: boolean
  /** The main button's work is under way. */
  busy?: boolean
  answer: (confirmed: boolean) => void
  /** Leaves the question unanswered. Without it there is no close icon. */
  close?: () => void
}

export interface Corner {
  id: number
  title: string
  message: string
  icon?: Icon
  tapped?: () => void
  close: () => void
}

export interface Lock {
  id: number
  text: string
  failed: boolean
}

export const shown = reactive({
  toasts: [] as Toast[],
  dialogs: [] as Dialog[],
  corners: [] as Corner[],
  /** What `openDialog` has opened. */
  components: [] as { id: number; component: Component; props: object; isAway: boolean }[],
  /** Overlays that the user cannot close. The last one shows. */
  locks: [] as Lock[],
  /** A text for each running job. The last one shows. */
  busy: [] as { id: number; text: string }[],
})

let ids = 0

function remove(list: { id: number }[], id: number) {
  const at = list.findIndex((other) => other.id === id)
  if (at >= 0) list.splice(at, 1)
}

function show<T extends { id: number }>(list: T[], item: Omit<T, 'id'>): { item: T; remove: () => void } {
  const id = ++ids
  list.push({ ...item, id } as T)
  // What came out of the reactive list is reactive too, so callers can change it in place.
  return { item: list.at(-1)!, remove: () => remove(list, id) }
}

/** Until it is removed. While it is `isAway`, it is hidden and keeps what the user has entered. */
export const showComponent = (component: Component, props: object) =>
  show(shown.components, { component: markRaw(component), props: markRaw(props), isAway: false })

export interface ToastOptions {
  icon?: Icon
  place?: Toast['place']
  /** Milliseconds. */
  duration?: number
}

/** A short message that disappears by itself. The promise is fulfilled when its time is over. */
export async function toast(text: string, { icon, place = 'title', duration = 2000 }: ToastOptions = {}) {
  const isSame = (other: Toast) => other.text === text && other.icon === icon && other.place === place
  // Whoever taps again and again is told once, for longer: a pile of words would cover what they are about.
  const item = shown.toasts.find(isSame) ?? show<Toast>(shown.toasts, { text, icon, place, times: 0 }).item
  item.times!++
  item.outdated = false
  for (const { id } of shown.toasts.filter(({ outdated }) => outdated)) remove(shown.toasts, id)
  await wait(duration)
  if (!--item.times!) remove(shown.toasts, item.id)
}

/** What was said before the user's latest tap is about an earlier attempt. Lasting notices stay. */
export function outdateToasts() {
  for (const toast of shown.toasts) if (toast.times) toast.outdated = true
}

/** A message that stays, and can change, until the code closes it. */
export function notice(text: string, place: Toast['place'] = 'top') {
  const { item, remove } = show<Toast>(shown.toasts, { text, icon: 'loading', place })
  return { update: (next: string) => void (item.text = next), close: remove }
}

export interface QuestionOptions {
  title?: string
  message: string
  icon?: Icon
  confirmText?: string
  cancelText?: string
  /** The main button destroys something, and is red. */
  danger?: boolean
  urgent?: boolean
  /** What the main button does. The question stays, with a busy button, until it is settled either way. */
  work?: () => Promise<unknown>
}

interface Reply {
  /** Nothing when the question was closed without an answer. */
  confirmed?: boolean
  value: string
}

type Question = Omit<Dialog, 'id' | 'answer' | 'busy' | 'close'> &
  Pick<QuestionOptions, 'work'> & { closable?: boolean }

/** The dialog that `alert`, `confirm` and the others are built on. `closable` gives it a close icon beside its buttons. */
export function ask({ closable, work, ...dialog }: Question) {
  return new Promise<Reply>((done) => {
    const settle = async (confirmed?: boolean) => {
      if (item.busy) return
      if (confirmed && work) {
        item.busy = true
        await work().catch(() => {})
      }
      remove()
      done({ confirmed, value: item.field?.value ?? '' })
    }
    const { item, remove } = show<Dialog>(shown.dialogs, {
      ...dialog,
      answer: settle,
      close: closable ? () => settle() : undefined,
    })
  })
}

/** One button and no other way on. */
export async function alert(options: Omit<QuestionOptions, 'cancelText'>): Promise<void> {
  await ask({ confirmText: '确定', ...options, cancelText: undefined })
}

/** Answers true for the main button, false for the other. */
export async function confirm(options: QuestionOptions): Promise<boolean> {
  return Boolean((await ask({ confirmText: '确定', cancelText: '取消', ...options })).confirmed)
}

/** Answers the text that was typed, or nothing when the user declined. */
export async function prompt(
  options: QuestionOptions & { placeholder?: string; value?: string },
): Promise<string | undefined> {
  const { placeholder, value = '', ...question } = options
  const { confirmed, value: typed } = await ask({
    confirmText: '确定',
    cancelText: '取消',
    ...question,
    field: { placeholder, value },
  })
  return confirmed ? typed : undefined
}

/** A message in the corner that leaves the screen usable. A duration of 0 keeps it until it is closed. */
export function notify(options: { title: string; message: string; icon?: Icon; tapped?: () => void }, duration = 4500) {
  const close = () => entry.remove()
  const tapped =
    options.tapped &&
    (() => {
      close()
      options.tapped?.()
    })
  const entry = show<Corner>(shown.corners, { ...options, tapped, close })
  if (duration) setTimeout(close, duration)
  return { close }
}

/** Covers the whole app while something must not be disturbed. `fail` leaves the text standing with a mark. */
export function lock(text: string) {
  const { item, remove } = show<Lock>(shown.locks, { text, failed: false })
  return {
    update: (next: string) => void (item.text = next),
    fail: (next: string) => void Object.assign(item, { text: next, failed: true }),
    close: remove,
  }
}

/** Turns until everybody who started it has called the returned function. */
export function spin(text = '加载中'): () => void {
  return show(shown.busy, { text }).remove
}
