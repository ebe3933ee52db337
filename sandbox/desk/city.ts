import { shallowRef } from 'vue'
import type { DeskState } from './api'

/** What the sandbox knows, as it was a moment ago. Lists begin with the newest. */
export const city = shallowRef<DeskState>()
/** Why the desk shows nothing new. */
export const failure = shallowRef('')

let asked = 0
let answered = 0
let lastText = ''

async function request<T>(name: string, init?: RequestInit): Promise<(DeskState & T) | undefined> {
  const turn = ++asked
  try {
    const response = await fetch(`/desk/api/${name}`, init)
    const text = await response.text()
    if (!response.ok) throw new Error((JSON.parse(text) as { msg?: string }).msg)
    failure.value = ''
    const state = JSON.parse(text) as DeskState & T
    // A look that began before an action would show the time before it.
    if (turn < answered) return state
    answered = turn
    if (text !== lastText) city.value = state
    lastText = text
    return state
  } catch (error) {
    const { message } = error as Error
    failure.value = error instanceof TypeError ? '连接不到沙盒，请确认它还在运行。' : `操作没有成功：${message}`
  }
}

/** Does something to the sandbox, and shows what has become of it. Answers nothing when it failed. */
export const act = <T = unknown>(action: string, details: object = {}) =>
  request<T>(action, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(details),
  })

/** Looks at the sandbox every second, as long as the desk is open. */
export async function watchCity() {
  await request('state')
  setTimeout(watchCity, 1000)
}

export const clock = (time: string | number) => new Date(time).toLocaleTimeString('zh-CN', { hour12: false })
