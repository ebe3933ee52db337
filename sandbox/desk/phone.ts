import { reactive, ref, shallowRef, watch } from 'vue'
import { readAnswers, setAnswers, type PhoneAnswers } from '../../src/plugins/browser/answers'
import { credentialsDatabase } from '../../src/plugins/browser/credentials'
import { filesDatabase, tellNews } from '../../src/plugins/browser/files'
import { readRecorded, recordedKey } from '../../src/plugins/browser/recorded'

// A new phone sets up its VPN and closes the app, which is no way to greet a newcomer. 换新手机 brings one.
if (!localStorage.getItem('deskWasOpened')) localStorage.setItem('vpnInited', 'true')
localStorage.setItem('deskWasOpened', 'true')

/** The page that the phone shows. */
export const page = ref('/')

/** What the phone answers. The desk and the phone share one storage: a change here holds there at once. */
export const answers: PhoneAnswers = reactive(readAnswers())
export const recordedCalls = shallowRef(readRecorded())

watch(answers, (changed) => {
  // What has just been read from the storage needs no writing: the phone may have gone on since.
  if (JSON.stringify(changed) !== JSON.stringify(readAnswers())) setAnswers(changed)
})

function readStorage() {
  Object.assign(answers, readAnswers())
  recordedCalls.value = readRecorded()
}

window.addEventListener('storage', readStorage)

export function forgetRecorded() {
  localStorage.removeItem(recordedKey)
  readStorage()
}

/** Out of the box: nothing stored, nothing allowed yet, and another fingerprint. */
export async function wipePhone() {
  localStorage.clear()
  localStorage.setItem('deskWasOpened', 'true')
  sessionStorage.clear()
  for (const database of [credentialsDatabase, filesDatabase]) {
    await new Promise((done) => {
      const deletion = indexedDB.deleteDatabase(database)
      deletion.onsuccess = deletion.onerror = done
    })
  }
  tellNews()
  setAnswers({
    permissions: { WRITE_EXTERNAL_STORAGE: 'ask', ACCESS_COARSE_LOCATION: 'ask', ACCESS_FINE_LOCATION: 'ask' },
  })
  readStorage()
}
