import { callPlugin, hasPlugin, onPhone } from './bridge'

/** A notice as the push service hands it over; its text lies elsewhere on each platform. */
export interface PushNotice {
  alert?: string
  aps?: { alert?: string }
  [field: string]: unknown
}

type NoticeHandler = (text: string, notice: PushNotice) => void

const onNotice = (event: 'notificationOpened' | 'notificationReceived', handler: NoticeHandler) =>
  onPhone(event, (detail) => {
    const notice = (detail ?? {}) as PushNotice
    handler(notice.alert ?? notice.aps?.alert ?? '', notice)
  })

/** Messages that the company pushes to the phone, also while the app is closed. */
export const push = {
  isAvailable: () => hasPlugin('push'),
  /** The plug-in writes what it does to the phone's log. */
  debug: (on = true) => callPlugin('push', 'debug', on),
  init: () => callPlugin('push', 'init'),
  getRegistrationId: () => callPlugin<string>('push', 'registrationId'),
  /** The name under which the server reaches this phone. The answer names the same sequence number. */
  setAlias: (alias: string, sequence = 1) => callPlugin('push', 'setAlias', { alias, sequence }),
  /** The number that the push service counts on from. */
  resetBadge: () => callPlugin('push', 'resetBadge'),
  /** The number on the app's icon. */
  setIconBadge: (count: number) => callPlugin('push', 'setIconBadge', count),
  isStopped: () => callPlugin<boolean>('push', 'isStopped'),
  /** Whether the phone lets the app show notices. */
  areNoticesAllowed: () => callPlugin<boolean>('push', 'areNoticesAllowed'),

  /** The user has tapped a notice. Returns a function that ends the listening. */
  onOpened: (handler: NoticeHandler) => onNotice('notificationOpened', handler),
  /** A notice has come in while the app runs. */
  onReceived: (handler: NoticeHandler) => onNotice('notificationReceived', handler),
}
