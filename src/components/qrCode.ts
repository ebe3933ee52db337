import { eventBus } from '@/shell/eventBus'

export interface ScanRequest {
  resolve: (text: string) => void
  reject: (reason?: unknown) => void
  /** The scanner has failed to read, and stays open. */
  unreadable?: () => void
  /** The phone will not ask the user for the camera again. */
  refusedForGood?: () => void
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** `$QRCode.open()` is the way to ask. */
    scanQRCode: ScanRequest
  }
}

export const $QRCode = {
  /**
   * Opens the scanner over the screen. Answers the text of the first code that the camera sees. Rejects when
   * the user cancels or there is nothing to scan with; he knows why, and the screen stays as it was.
   */
  open: (told: Pick<ScanRequest, 'unreadable' | 'refusedForGood'> = {}) =>
    new Promise<string>((resolve, reject) => {
      // Whoever waits has to hear it too when the scanner itself does not load.
      import('./QrCode.vue').catch(reject)
      eventBus.emit('scanQRCode', { resolve, reject, ...told })
    }),
}
