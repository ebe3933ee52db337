/** One plug-in of the stand-in phone. */
export interface BrowserPlugin {
  /** Older phones lack some plug-ins. */
  missing?: () => boolean | undefined
  /** By name. What an action returns, or its promise, is the answer; what it throws is the plug-in's error. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each action knows what the app sends it
  actions: Record<string, (...args: any[]) => unknown>
}

/** The phone that never answers. */
export const silence = () => new Promise<never>(() => {})
