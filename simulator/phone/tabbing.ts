const REACHABLE = 'a[href], button, input, textarea, iframe, [tabindex]:not([tabindex="-1"])'

/** What a dialog or sheet lets people reach; nothing when none is open. */
function reachable(): HTMLElement[] | undefined {
  const dialog = [...document.querySelectorAll('[aria-modal="true"]')].at(-1)
  if (!dialog) return
  return [...dialog.querySelectorAll<HTMLElement>(REACHABLE)].filter(
    node => node.checkVisibility() && node.ariaDisabled !== 'true',
  )
}

/** What the space bar presses, besides buttons: those are known to react-native-web. */
const CHOICES = '[role="checkbox"], [role="radio"], [role="switch"], [role="tab"]'

/**
 * The Tab key stays inside what lies on top. Phones keep a screen reader there; a browser would go on through the screen
 * below, and making that screen inert would take the keyboard from its field.
 */
export function installTabbing() {
  let opener: HTMLElement | undefined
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
        // Whoever closed a dialog goes on where it was opened.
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
