/*
 * Answers push calls with fixed values; only the alias and the plug-in's absence depend on the
 * stored answers.
 */
import { readAnswers } from './answers'
import type { BrowserPlugin } from './plugin'

export const NotifysrvPlugin: BrowserPlugin = {
  actions: {
    send() {},
  },
}

export const push: BrowserPlugin = {
  missing: () => readAnswers().push.missing,
  actions: {
    debug() {},
    init() {},
    registrationId: () => 'browser-phone',
    setAlias({ alias, sequence }: { alias: string; sequence: number }) {
      // A refusal carries the sequence too, so either outcome can be matched to its request.
      if (readAnswers().push.alias === 'refused') throw { code: 6002, sequence }
      return { alias, sequence }
    },
    resetBadge() {},
    setIconBadge() {},
    isStopped: () => false,
    areNoticesAllowed: () => true,
  },
}
