import { dismissKeyboard, focusedField } from './keyboard'

/** What answers to a tap; a heading or a dialog has a role, too. */
const CONTROL = 'button, a, [tabindex], [role=button], [role=slider]'

const isField = (target: EventTarget | null) =>
  (target as Element | null)?.closest?.('input, textarea') !== null

/**
 * A tap beside a field leaves the keyboard up, as on phones: a browser would take the focus away, the layout would sink
 * under the finger, and the button under it would never hear of the press. Only lists send the keyboard away, unless
 * they say otherwise (`keyboardShouldPersistTaps`).
 */
export function installTapping() {
  /** A list may move under the finger, to show the field that it came down on: the tap is still that field's. */
  let isOnField = false
  document.addEventListener(
    'mousedown',
    event => {
      isOnField = isField(event.target)
      if (focusedField() && !isOnField) event.preventDefault()
    },
    { capture: true },
  )
  document.addEventListener(
    'click',
    ({ target, detail }) => {
      const list = (target as Element).closest<HTMLElement>('[data-taps]')
      // A click without a finger has the detail 0.
      if (!list || isField(target) || (detail && isOnField) || list.dataset.taps === 'always') return
      const isControl = (target as Element).closest(CONTROL) !== null
      if (list.dataset.taps !== 'handled' || !isControl) dismissKeyboard()
    },
    { capture: true },
  )
}
