/*
 * Checks when a screen's requests and polls ask, and which answers they use, with a real router
 * and two bare screens under `KeepAlive`. `onScreen` mounts the app, opens `own` and hands back
 * what its set-up made; the tests then move between the screens. `server` keeps the questions in
 * the order in which they were asked, so a test can answer them late, in reverse or not at all.
 * The app is shared through `app` and unmounted after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, h, KeepAlive, nextTick, ref, type App } from 'vue'
import { createWebHashHistory, createRouter, RouterView } from 'vue-router'
import { watchHistory } from '@/shell/back'
import { goBack, installNavigation, openTarget } from '@/shell/navigation'
import type { ScreenName } from '@/shell/screen'
import { RequestFailure } from './requestFailure'
import { usePoll } from './usePoll'
import { useRequest } from './useRequest'
import { useSend } from './useSend'

const [own, other] = ['own', 'other'] as unknown as [ScreenName, ScreenName]
let app: App
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const open = async (...to: Parameters<typeof openTarget>) => void (await openTarget(...to), await nextTick())
/**
 * A timer fires after the promise callbacks that are already waiting, so answers have arrived by
 * then. Under fake timers this would hang until the clock is moved.
 */
const settled = () => new Promise((later) => setTimeout(later))

/** Shows a kept screen whose set-up is `use`. */
async function onScreen<T>(use: () => T, params?: Record<string, unknown>): Promise<T> {
  let used!: T
  const routes = [
    { name: own, path: '/own', component: { setup: () => void (used = use()), render: () => null } },
    { name: other, path: '/', component: { render: () => null } },
  ]
  // The app starts at '/', which is `other`, so `own` is first set up by `open` below, with its
  // params. Until then `used` is empty.
  location.hash = ''
  watchHistory()
  const router = createRouter({ history: createWebHashHistory(), routes })
  installNavigation(router)
  // Without `KeepAlive`, leaving `own` would destroy its requests, and coming back would run the
  // set-up again.
  const kept = ({ Component }: { Component: unknown }) => h(KeepAlive, null, [Component as never])
  app = createApp({ render: () => h(RouterView, null, { default: kept }) }).use(router)
  await router.isReady()
  app.mount(document.createElement('div'))
  await open(own, { params })
  return used
}

/** Questions that the test answers by hand. */
function server() {
  const asked: { question: unknown; answer: (data: string) => void; fail: (error: unknown) => void }[] = []
  const ask = (question?: unknown) => new Promise<string>((answer, fail) => asked.push({ question, answer, fail }))
  return { asked, ask }
}

test('the answer to an earlier question is dropped, and a failure can be asked again', async () => {
  const { asked, ask } = server()
  const month = ref(1)
  const request = await onScreen(() => useRequest(() => ask(month.value), { watch: month }))
  month.value = 2
  await nextTick()
  // The answers come in reverse: the question for month 2 fails first, then the one for month 1
  // succeeds. January must neither fill `data` nor cover up the failure.
  asked[1]!.fail(new RequestFailure('系统繁忙'))
  asked[0]!.answer('January')
  await settled()
  expect(request).toMatchObject({ data: undefined, state: 'failed', error: '系统繁忙' })

  void request.reload()
  asked[2]!.answer('February')
  await settled()
  expect(request).toMatchObject({ data: 'February', state: 'done' })
})

test('who comes back sees the old answer while the same is asked again; a new opening begins empty', async () => {
  const { asked, ask } = server()
  const request = await onScreen(() => useRequest(own, ({ params }) => ask(params)), { id: 1 })
  asked[0]!.answer('first')
  await open(other)
  goBack()
  await settled()
  expect([request.data, request.state, asked[1]!.question]).toEqual(['first', 'loading', { id: 1 }])

  await open(other)
  await open(own, { params: { id: 2 } })
  // This question was asked for id 1 and is still open when the screen opens with id 2, so its
  // answer must not show up there.
  asked[1]!.answer('first again')
  await settled()
  expect([request.data, asked[2]!.question]).toEqual([undefined, { id: 2 }])
})

test('after a lost answer what shows is asked again, at once or when the user comes back, and input stays', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const asked: string[] = []
  const ask = (name: string) => () => Promise.resolve(void asked.push(name))
  await onScreen(() => {
    useRequest(ask('record'))
    useRequest(ask('list'), { when: 'opened' })
    useRequest(ask('form'), { when: 'opened', readsAnew: false })
    useRequest(ask('options'), { when: 'once' })
    useRequest(ask('drawn'), { when: 'opened', loaded: () => {} })
    useRequest(ask('never asked'), { when: 'asked' })
  })
  const loseAnswer = () =>
    useSend()(() => Promise.reject(new RequestFailure('请求超时', { unanswered: true })), { unsure: false })
  // Drops the questions from the opening, so that just those after the lost answer are compared.
  asked.length = 0
  await loseAnswer()
  // The other four stay out: 'form' by `readsAnew: false`, 'options' as it is asked once, 'drawn'
  // because it has a `loaded`, and the last because nobody asked it. `splice(0)` also empties the
  // list for the next part.
  expect(asked.splice(0)).toEqual(['record', 'list'])

  await open(other)
  // Lost while `own` is hidden: nothing is asked until the user comes back, and then each of the
  // two just once.
  await loseAnswer()
  expect(asked).toEqual([])
  goBack()
  await settled()
  expect(asked).toEqual(['record', 'list'])
})

test('a form begins with what the server has now, and keeps what was there when that cannot be read', async () => {
  const answers = ['old', 'new']
  // The third and later calls find the list empty and reject.
  const ask = async () => answers.shift() ?? Promise.reject(new RequestFailure('正在维护'))
  const request = await onScreen(() => useRequest(ask))
  await settled()
  // The order inside the arrays matters: here `data` is read before `current` asks, so it is still
  // 'old'. Below it is read after the failed question and must still be 'new'.
  expect([request.data, await request.current()]).toEqual(['old', 'new'])
  expect([await request.current(), request.data]).toEqual([undefined, 'new'])
})

test('a poll never overlaps itself and rests while its screen is hidden', async () => {
  // Has to come before the screen is set up, so that the poll's pauses run on the fake clock.
  vi.useFakeTimers()
  const { asked, ask } = server()
  const used: string[] = []
  await onScreen(() =>
    usePoll(async (isWanted) => {
      const answer = await ask()
      if (isWanted()) used.push(answer)
    }, 1000),
  )
  // Five pauses long, yet there is one question, because the next pause begins when a round has
  // ended.
  await vi.advanceTimersByTimeAsync(5000)
  expect(asked).toHaveLength(1)
  asked[0]!.answer('in time')
  await vi.advanceTimersByTimeAsync(1000)
  await open(other)
  // Leaving the screen stopped the poll during its second round. `isWanted` is now false, so
  // 'late' is not used, and no further round is set.
  asked[1]!.answer('late')
  await vi.advanceTimersByTimeAsync(5000)
  expect([asked.length, used]).toEqual([2, ['in time']])
  await open(own)
  // Coming back starts the poll with a round at once, without waiting for a pause.
  expect(asked).toHaveLength(3)
})
