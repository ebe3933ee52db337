export interface VersionInfo {
  versionInfo?: string
  versionDetail?: string
}

/** What the version in use has changed, two lines to a slide. */
export function noticeSlides(version?: VersionInfo | null): string[][] {
  if (!version?.versionInfo || !version.versionDetail) return []
  const { versionDetail } = version
  const titles = versionDetail.indexOf(';') > 0 ? versionDetail.split(';') : [versionDetail]
  return titles.flatMap((_, at) => (at % 2 ? [] : [titles.slice(at, at + 2)]))
}
