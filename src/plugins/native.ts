import { callPlugin } from './bridge'

/**
 * Positioning. Answers "longitude,latitude,address" (GCJ-02), or a text that holds "定位失败".
 * Screens pass "sss".
 */
export const AndroidLocate = {
  locate: (argument = 'sss') => callPlugin<string>('AndroidLocate', 'locate', argument),
}

/** Fulfilled when the tunnel to the company's inner network is up. */
export const vpnPlugin = {
  conn: (argument = 'conn') => callPlugin('vpnPlugin', 'conn', argument),
}

export const NotifysrvPlugin = {
  async send(message?: unknown[]) {
    if (!message) throw new Error('please input message')
    console.log(`send notification[${message[1]}]`)
    return callPlugin('NotifysrvPlugin', 'send', ...message)
  },
}
