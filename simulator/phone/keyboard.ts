import { Emitter } from '../../src/core/Emitter'
import { Scope } from '../../src/core/Scope'
import { isAndroid, isRealPhone } from './address'
import { element } from './element'

/** Milliseconds that the keyboard takes to open or close. */
export const KEYBOARD_TIME = 250

/** Height in points; changes when the keyboard begins to move. */
export let keyboardHeight = 0

/** `moves` fires when the keyboard begins to move, `moved` when it has arrived. */
export const keyboardEvents = new Emitter<{ moves: [height: number]; moved: [height: number] }>()

/** Sets the new height and fires `moves`. */
export function moveKeyboard(height: number) {
  keyboardHeight = height
  keyboardEvents.emit('moves', height)
}

type Field = HTMLInputElement | HTMLTextAreaElement

const LETTERS = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm']
const SIGNS = ['1234567890', '-/:;()$&@"', ".,?!'"]
const DIGITS = ['123', '456', '789']
/** Input types that need no keyboard. */
const WITHOUT_KEYS = ['button', 'checkbox', 'color', 'file', 'image', 'radio', 'range', 'submit']

/** Returns what has the focus, also inside a web page of the sandbox. */
function focused(): Element | undefined {
  // There is no page in Node.
  if (typeof document === 'undefined') return
  const active = document.activeElement ?? undefined
  return (active instanceof HTMLIFrameElement && active.contentDocument?.activeElement) || active
}

/** Returns the text field with the focus, even if it is read-only. */
function fieldWithFocus(): Field | undefined {
  const active = focused()
  // The classes of a web page are others than those of the phone.
  if (active?.matches('textarea, input') && !WITHOUT_KEYS.includes((active as Field).type))
    return active as Field
}

/** Returns the text field that receives what is typed. */
export function focusedField(): Field | undefined {
  const field = fieldWithFocus()
  return field?.readOnly ? undefined : field
}

/** The field that the Tab key has left for a button: its keyboard stays open, as it does for a tap. */
let awaited: Field | null | undefined

/** Closes the keyboard. Returns false if none was open. */
export function dismissKeyboard(): boolean {
  awaited?.focus()
  const field = fieldWithFocus()
  field?.blur()
  return field !== undefined
}

/** Types at the cursor. Returns false without a focused field. */
export const insert = (text: string): boolean =>
  focusedField()?.ownerDocument.execCommand('insertText', false, text) === true

/** The text fields in sight; screens below the front one are hidden. */
const fieldsInSight = () =>
  [...document.querySelectorAll<Field>('textarea, input')].filter(
    field =>
      !field.readOnly &&
      !WITHOUT_KEYS.includes(field.type) &&
      field.checkVisibility({ visibilityProperty: true }),
  )

/**
 * Replaces the text of the focused field; if none has the focus, of the last one in sight, where forms ask for codes and
 * passwords. Returns false without a field.
 */
export function fillIn(text: string): boolean {
  const field = focusedField() ?? fieldsInSight().at(-1)
  field?.focus()
  field?.select()
  return insert(text)
}

/** Presses Return. Adds a line break if no listener has prevented that. */
function pressReturn(field: Field) {
  const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })
  if (field.dispatchEvent(press) && field.matches('textarea')) insert('\n')
}

/** Draws the keys. Pressing one types into the focused field, which keeps the focus. */
function drawKeys(board: HTMLElement, plane: 'letters' | 'capitals' | 'signs' | 'digits' | 'decimals') {
  const key = (label: string, press: () => void, kind = '', name = label) => {
    const button = element('button', { class: kind, tabindex: '-1', 'aria-label': name }, label)
    button.onclick = press
    return button
  }
  const type = (text: string) => {
    insert(text)
    if (plane === 'capitals') drawKeys(board, 'letters')
  }
  const erase = key('⌫', () => fieldWithFocus()?.ownerDocument.execCommand('delete'), 'wide dim', 'Delete')
  const row = (...keys: Node[]) => element('div', {}, ...keys)
  const characters = (text: string) =>
    [...text].map(character => (character === ' ' ? element('span') : key(character, () => type(character))))
  const isNumber = plane === 'digits' || plane === 'decimals'
  board.classList.toggle('digits', isNumber)
  if (isNumber) {
    const rows = [...DIGITS, plane === 'decimals' ? '.0' : ' 0'].map(characters)
    rows.at(-1)!.push(erase)
    board.replaceChildren(...rows.map(keys => row(...keys)))
    return
  }
  const returnLabel = focusedField()?.dataset.returnLabel
  const isSigns = plane === 'signs'
  const [first, second, third] = (isSigns ? SIGNS : LETTERS).map(line =>
    characters(plane === 'capitals' ? line.toUpperCase() : line),
  )
  const shift = key(
    '⇧',
    () => drawKeys(board, plane === 'capitals' ? 'letters' : 'capitals'),
    'wide dim',
    'Shift',
  )
  if (plane === 'capitals') shift.classList.add('on')
  board.replaceChildren(
    row(...first!),
    row(...second!),
    row(...(isSigns ? [] : [shift]), ...third!, erase),
    row(
      key(isSigns ? 'ABC' : '123', () => drawKeys(board, isSigns ? 'letters' : 'signs'), 'wider dim'),
      key('', () => type(' '), 'space', 'Space'),
      key(
        returnLabel ?? '⏎',
        () => pressReturn(focusedField()!),
        returnLabel ? 'wider go' : 'wider dim',
        'Return',
      ),
    ),
  )
}

/** iOS scrolls to the focused field by itself, unless the app switches this off. */
export const fieldHelp = { isOn: true }

/** Scrolls to a field that the keyboard covers. */
function showField(field: HTMLElement | undefined) {
  const list = field?.closest('[data-taps]')
  if (!field || !list || !(isAndroid || fieldHelp.isOn)) return
  const { top, bottom } = field.getBoundingClientRect()
  const room = list.getBoundingClientRect()
  if (bottom > room.bottom) list.scrollBy({ top: bottom - room.bottom + 8, behavior: 'smooth' })
  else if (top < room.top) list.scrollBy({ top: top - room.top - 8, behavior: 'smooth' })
}

/**
 * Simulates `automaticallyAdjustKeyboardInsets`: on iOS adds padding at the list's end and scrolls to the covered
 * field. Returns the function that stops it.
 */
export function adjustToKeyboard(list: HTMLElement): () => void {
  if (isAndroid) return () => {}
  const adjust = (height: number) => {
    const top = window.innerHeight - height
    const covered = Math.max(0, list.getBoundingClientRect().bottom - top)
    list.style.paddingBottom = height ? `${covered}px` : ''
    const field = focusedField()
    const hidden = list.contains(field ?? null) ? field!.getBoundingClientRect().bottom - top : 0
    if (hidden > 0) list.scrollBy({ top: hidden, behavior: 'smooth' })
  }
  // The keyboard doesn't move if it is still open from the screen before.
  const focused = () => adjust(keyboardHeight)
  list.addEventListener('focusin', focused)
  const stop = keyboardEvents.on('moves', adjust)
  return () => {
    stop()
    list.removeEventListener('focusin', focused)
  }
}

/** Installs the simulated keyboard, or on a real phone reports the height of its own. */
export function installKeyboard(screen: HTMLElement) {
  const scope = new Scope()
  let arrival = () => {}
  const moveTo = (next: number) => {
    if (next === keyboardHeight) return
    moveKeyboard(next)
    arrival()
    arrival = scope.after(KEYBOARD_TIME, () => keyboardEvents.emit('moved', next))
  }

  if (isRealPhone) {
    const view = window.visualViewport
    view?.addEventListener('resize', () => {
      const hidden = window.innerHeight - view.height * view.scale
      // Smaller changes are the browser's address bar.
      moveTo(hidden > 120 ? hidden : 0)
    })
    return
  }

  const board = element('div', {
    id: 'keyboard',
    class: isAndroid ? 'android' : 'ios',
    'aria-hidden': 'true',
  })
  board.onpointerdown = board.onmousedown = event => event.preventDefault()
  screen.append(board)
  const showKeys = () => {
    const field = focusedField()
    const isNumber = field?.type === 'tel' || ['numeric', 'decimal'].includes(field?.inputMode ?? '')
    drawKeys(board, isNumber ? (field?.inputMode === 'decimal' ? 'decimals' : 'digits') : 'letters')
  }
  const isSeen = () => focused()?.matches(':focus-visible') === true
  document.addEventListener('focusin', ({ relatedTarget }) => {
    if (!focusedField()) {
      if (keyboardHeight && isSeen()) awaited ??= relatedTarget as Field
      return
    }
    awaited = undefined
    showKeys()
    board.classList.add('up')
    moveTo(board.offsetHeight)
    scope.after(KEYBOARD_TIME + 50, () => showField(focusedField()))
  })
  // A control that was pressed with a key gives the focus back to the field, as if it had been tapped.
  document.addEventListener('click', ({ detail }) => detail || awaited?.focus(), { capture: true })
  // In landscape the keyboard is lower.
  window.addEventListener('resize', () => keyboardHeight && moveTo(board.offsetHeight))
  document.addEventListener('focusout', () => {
    // The focus may be moving to another field: the keyboard stays open then.
    scope.after(0, () => {
      if (focusedField() || (keyboardHeight && isSeen())) return
      awaited = undefined
      board.classList.remove('up')
      moveTo(0)
    })
  })
}
