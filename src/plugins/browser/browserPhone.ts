import type { NativeShell } from '../bridge'

export const browserPhone: NativeShell = {
  has: () => false,
  exec() {},
  on: () => () => {},
}
