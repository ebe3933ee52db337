/**
 * Whether the first version counts as newer than the second. What cannot be compared counts as newer:
 * one update too many does less harm than one too few.
 */
export function isNewerVersion(candidate: string, current: string): boolean {
  if (!candidate || !current) return true
  const [theirs, ours] = [candidate, current].map((version) => version.split('.').map(Number)) as [number[], number[]]
  if (theirs.length !== ours.length) return true
  const at = theirs.findIndex((part, index) => part !== ours[index])
  return at >= 0 && theirs[at]! > ours[at]!
}
