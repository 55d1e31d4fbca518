import { dismissKeyboard, focusedField } from './keyboard'

const isField = (target: EventTarget | null) =>
  (target as Element | null)?.closest?.('input, textarea') !== null

/**
 * A tap beside a field leaves the keyboard up, as on phones: a browser would take the focus away, the layout would sink
 * under the finger, and the button under it would never hear of the press. Only lists send the keyboard away, unless
 * they say otherwise (`keyboardShouldPersistTaps`).
 */
export function installTapping() {
  document.addEventListener(
    'mousedown',
    event => {
      if (focusedField() && !isField(event.target)) event.preventDefault()
    },
    { capture: true },
  )
  document.addEventListener(
    'click',
    ({ target }) => {
      const list = (target as Element).closest<HTMLElement>('[data-taps]')
      if (!list || isField(target) || list.dataset.taps === 'always') return
      const isControl = (target as Element).closest('button, a, [role], [tabindex]') !== null
      if (list.dataset.taps !== 'handled' || !isControl) dismissKeyboard()
    },
    { capture: true },
  )
}
