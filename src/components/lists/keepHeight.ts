/**
 * For what is laid out only while it is in sight. Out of sight it stays as high as it was seen: the browser forgets
 * that when the screen is left, and whoever comes back would find the list elsewhere.
 */
export function keepHeight(event: Event) {
  if ((event as ContentVisibilityAutoStateChangeEvent).skipped) return
  const element = event.currentTarget as HTMLElement
  // It may have grown since it came into sight, which the browser knows until it forgets.
  element.style.containIntrinsicHeight = `auto ${element.getBoundingClientRect().height}px`
}
