/** One panel's fault must not keep a tap or a movement of the map from the others. */
export function callSafely<T>(listener: (value: T) => void, value: T) {
  try {
    listener(value)
  } catch (error) {
    console.error('[错误]地图', error)
  }
}
