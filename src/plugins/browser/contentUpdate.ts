/*
 * Plays the steps of an update: fetch, ready, install. Each reads the stored answer afresh, so a
 * change between two steps counts at the next.
 */
import type { ContentUpdateError } from '../contentUpdate'
import { readAnswers, setAnswers } from './answers'
import { silence, type BrowserPlugin } from './plugin'

function failure(): ContentUpdateError {
  const { code, storage } = readAnswers().contentUpdate
  return { code, storage }
}

export const contentUpdate: BrowserPlugin = {
  missing: () => readAnswers().contentUpdate.missing,
  actions: {
    fetch() {
      const { answer } = readAnswers().contentUpdate
      if (answer === 'silent') return silence()
      if (answer === 'error') throw failure()
      // `notReady` and `notInstalled` also report a loaded release, since their failure belongs to
      // a later step.
      return answer === 'nothing' ? 'nothing' : 'loaded'
    },
    ready() {
      const { answer } = readAnswers().contentUpdate
      if (answer === 'notReady') throw failure()
      return answer === 'loaded' || answer === 'notInstalled'
    },
    install() {
      if (readAnswers().contentUpdate.answer === 'notInstalled') throw failure()
      // From now on `fetch` finds nothing new and `ready` gives false.
      setAnswers({ contentUpdate: { answer: 'nothing' } })
    },
  },
}
