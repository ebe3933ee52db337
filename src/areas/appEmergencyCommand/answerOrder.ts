/**
 * For what is asked again before the last answer has come. Each `ask` answers a function that takes the answer's
 * turn: it says no when a later answer was taken, or when `outdate` has been called since the question.
 */
export function createAnswerOrder() {
  let asked = 0
  let taken = 0
  return {
    ask() {
      const own = ++asked
      return () => {
        if (own < taken) return false
        taken = own
        return true
      }
    },
    outdate: () => void (taken = ++asked),
  }
}
