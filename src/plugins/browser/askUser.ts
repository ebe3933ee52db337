const style = `
  dialog { box-sizing: border-box; width: min(19rem, 84vw); padding: 20px 20px 8px; border: 0; border-radius: 20px;
    background: #fff; color: #1b1b1f; font: 16px/1.5 system-ui, sans-serif; text-align: center; outline: 0 }
  dialog::backdrop { background: rgb(0 0 0 / 55%) }
  p { margin: 0 0 12px }
  button { display: block; width: 100%; height: 48px; border: 0; border-top: 1px solid #e4e4ea; background: none;
    color: #1a5fb4; font: inherit; font-weight: 600 }
`

/**
 * A question that the phone itself asks, over whatever the app shows. It has none of the app's looks,
 * and lives in a shadow tree so that neither's styles reach the other.
 */
export function askUser(question: string): Promise<boolean> {
  const host = document.body.appendChild(document.createElement('div'))
  const root = host.attachShadow({ mode: 'open' })
  root.innerHTML = `<style>${style}</style><dialog autofocus aria-labelledby="question"><p id="question"></p>
    <button value="yes">允许</button><button value="no">拒绝</button></dialog>`
  root.querySelector('p')!.textContent = question
  const dialog = root.querySelector('dialog')!
  return new Promise((answer) => {
    const close = (allowed: boolean) => {
      host.remove()
      answer(allowed)
    }
    for (const button of root.querySelectorAll('button')) {
      button.addEventListener('click', () => close(button.value === 'yes'))
    }
    dialog.addEventListener('cancel', () => close(false))
    dialog.showModal()
  })
}
