declare module '@/shell/eventBus' {
  interface BusEvents {
    /** Somebody wants to check in; the page of the sewage system on view answers. */
    PunchCardClick: void
    /** What the button for that says; "打卡" without a text. */
    ChangePunchCardStatus: { show: boolean; text?: string }
  }
}

export {}
