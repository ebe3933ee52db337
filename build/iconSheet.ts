import type { Plugin } from 'vite'

export function iconSheet(): Plugin {
  return { name: 'icon-sheet' }
}
