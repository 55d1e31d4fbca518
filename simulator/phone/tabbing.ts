const REACHABLE = 'a[href], button, input, textarea, iframe, [tabindex]:not([tabindex="-1"])'

/** Returns the controls of the topmost dialog or sheet; undefined if none is open. */
function reachable(): HTMLElement[] | undefined {
  const dialog = [...document.querySelectorAll('[role="dialog"], [role="alertdialog"]')].at(-1)
  if (!dialog) return
  return [...dialog.querySelectorAll<HTMLElement>(REACHABLE)].filter(
    node => node.checkVisibility() && node.ariaDisabled !== 'true',
  )
}

/** Controls that the space bar must press, as it does buttons: react-native-web handles those alone. */
const CHOICES = '[role="checkbox"], [role="radio"], [role="switch"], [role="tab"]'

/**
 * Keeps the Tab key inside the topmost dialog. Browsers would go on through the screen below; making that `inert` would
 * take the focus from its field and close the keyboard.
 */
export function installTabbing() {
  let opener: HTMLElement | undefined
  // Browsers don't hide what holds the focus. Fields keep it nevertheless, or their keyboard would close.
  new MutationObserver(() => {
    const current = document.activeElement as HTMLElement
    if (!current.closest('[aria-hidden="true"]') || current.matches('input, textarea')) return
    opener = current
    current.blur()
  }).observe(document, { subtree: true, attributeFilter: ['aria-hidden'] })
  window.addEventListener('keydown', event => {
    const control = event.target as HTMLElement
    if (event.key !== ' ' || !control.matches(CHOICES)) return
    event.preventDefault()
    control.click()
  })
  window.addEventListener(
    'keydown',
    event => {
      if (event.key !== 'Tab') return
      const controls = reachable()
      const current = document.activeElement as HTMLElement
      if (!controls?.length) {
        // After a dialog has closed, Tab continues at the control that opened it.
        if (current === document.body) opener?.focus()
        opener = undefined
        return
      }
      const place = controls.indexOf(current)
      if (place < 0 && current !== document.body) opener = current
      const isLeaving = place < 0 || (event.shiftKey ? place === 0 : place === controls.length - 1)
      if (!isLeaving) return
      event.preventDefault()
      controls.at(event.shiftKey ? -1 : 0)!.focus()
    },
    { capture: true },
  )
}
