import { dismissKeyboard, focusedField } from './keyboard'

/** Elements that react to a tap. `[role]` alone would include headings and dialogs. */
const CONTROL = 'button, a, [tabindex], [role=button], [role=slider]'

const isField = (target: EventTarget | null) =>
  (target as Element | null)?.closest?.('input, textarea') !== null

/**
 * Keeps the keyboard open for taps beside the field, as phones do. A browser would move the focus, the layout would
 * shift under the finger, and the tapped button would miss the press. Only taps on a list close the keyboard, depending
 * on its `keyboardShouldPersistTaps`.
 */
export function installTapping() {
  /** The press began on a field, which may have scrolled away from the finger since: the click still belongs to it. */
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
      // `detail` is 0 for clicks that the keyboard or a script caused.
      if (!list || isField(target) || (detail && isOnField) || list.dataset.taps === 'always') return
      const isControl = (target as Element).closest(CONTROL) !== null
      if (list.dataset.taps !== 'handled' || !isControl) dismissKeyboard()
    },
    { capture: true },
  )
}
