/** A picture of a list. Records of the facilities name its address in their own way. */
export interface BigPicture {
  url?: string
  facilityImageUri?: string
}

declare module '@/shell/eventBus' {
  interface BusEvents {
    /** Shows pictures full screen, beginning with the one at `index`, counted from 0. */
    showBigPic: { index: number; picList: BigPicture[] }
    /** Shows the PDF file at `url`, the token included, under its name. */
    showPdfViewer: { title: string; url: string }
  }
}
