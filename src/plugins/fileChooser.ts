/** The page's own way to files on the phone. Answers none when the user thought better of it. */
export function chooseFiles({ accept = '', multiple = false } = {}): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple, hidden: true })
  // Some web views tell nothing about a field that stands outside the page.
  document.body.append(input)
  return new Promise((chosen) => {
    const close = () => {
      input.remove()
      chosen([...(input.files ?? [])])
    }
    input.addEventListener('change', close)
    input.addEventListener('cancel', close)
    input.click()
  })
}
