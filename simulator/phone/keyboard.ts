import { Emitter } from '../../src/core/Emitter'
import { Scope } from '../../src/core/Scope'
import { isAndroid, isRealPhone } from './address'
import { element } from './element'

/** How long it takes to rise and to leave. */
export const KEYBOARD_TIME = 250

/** How high the keyboard is, or will be once it has moved. */
export let keyboardHeight = 0

/** The keyboard begins to move to a height, and has arrived there. */
export const keyboardEvents = new Emitter<{ moves: [height: number]; moved: [height: number] }>()

/** The keyboard begins to rise or to go. */
export function moveKeyboard(height: number) {
  keyboardHeight = height
  keyboardEvents.emit('moves', height)
}

type Field = HTMLInputElement | HTMLTextAreaElement

const LETTERS = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm']
const SIGNS = ['1234567890', '-/:;()$&@"', ".,?!'"]
const DIGITS = ['123', '456', '789']
/** Kinds of input that are tapped, not typed into. */
const WITHOUT_KEYS = ['button', 'checkbox', 'color', 'file', 'image', 'radio', 'range', 'submit']

/** The text field with the focus, if any; the app may have locked it meanwhile. */
function fieldWithFocus(): Field | undefined {
  // Node has no page, and nobody types there.
  if (typeof document === 'undefined') return
  const active = document.activeElement
  if (active instanceof HTMLTextAreaElement) return active
  if (active instanceof HTMLInputElement && !WITHOUT_KEYS.includes(active.type)) return active
}

/** The field that is being typed into, if any. */
export function focusedField(): Field | undefined {
  const field = fieldWithFocus()
  return field?.readOnly ? undefined : field
}

/** Which field the Tab key has left for a look at the controls: its keyboard stays up, as under a finger. */
let awaited: Field | null | undefined

/** Takes the keyboard away. False when there is none. */
export function dismissKeyboard(): boolean {
  awaited?.focus()
  const field = fieldWithFocus()
  field?.blur()
  return field !== undefined
}

/** Presses Return, as a real key does; what no one takes breaks the line. */
function pressReturn(field: Field) {
  const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true })
  if (field.dispatchEvent(press) && field instanceof HTMLTextAreaElement)
    document.execCommand('insertText', false, '\n')
}

/** Draws the keys; a press goes to the field as if it were typed, and never takes the focus from it. */
function drawKeys(board: HTMLElement, plane: 'letters' | 'capitals' | 'signs' | 'digits' | 'decimals') {
  const key = (label: string, press: () => void, kind = '', name = label) => {
    const button = element('button', { class: kind, tabindex: '-1', 'aria-label': name }, label)
    button.onclick = press
    return button
  }
  const type = (text: string) => {
    document.execCommand('insertText', false, text)
    if (plane === 'capitals') drawKeys(board, 'letters')
  }
  const erase = key('⌫', () => document.execCommand('delete'), 'wide dim', 'Delete')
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

/** iOS helps only as long as nobody does it better. */
export const fieldHelp = { isOn: true }

/** Phones scroll to the field that the keyboard would hide. */
function showField(field: HTMLElement | undefined) {
  const list = field?.closest('[data-taps]')
  if (!field || !list || !(isAndroid || fieldHelp.isOn)) return
  const { top, bottom } = field.getBoundingClientRect()
  const room = list.getBoundingClientRect()
  if (bottom > room.bottom) list.scrollBy({ top: bottom - room.bottom + 8, behavior: 'smooth' })
  else if (top < room.top) list.scrollBy({ top: top - room.top - 8, behavior: 'smooth' })
}

/** An iPhone's list that is told to gets room for the keyboard at its end, and shows the field that it would hide. */
export function adjustToKeyboard(list: HTMLElement): () => void {
  if (isAndroid) return () => {}
  return keyboardEvents.on('moves', height => {
    const top = window.innerHeight - height
    const covered = Math.max(0, list.getBoundingClientRect().bottom - top)
    list.style.paddingBottom = height ? `${covered}px` : ''
    const field = focusedField()
    const hidden = list.contains(field ?? null) ? field!.getBoundingClientRect().bottom - top : 0
    if (hidden > 0) list.scrollBy({ top: hidden, behavior: 'smooth' })
  })
}

/** Puts a keyboard into the phone: a drawn one, or on a real phone the news of its own. */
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
      // Less than that is the browser's own bar that comes and goes.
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
  const isSeen = () => document.activeElement?.matches(':focus-visible') === true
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
  // A control that is pressed by a key leaves the focus with the field, like one that is touched.
  document.addEventListener('click', ({ detail }) => detail || awaited?.focus(), { capture: true })
  // Lying, the phone has a lower keyboard.
  window.addEventListener('resize', () => keyboardHeight && moveTo(board.offsetHeight))
  document.addEventListener('focusout', () => {
    // The focus may be on its way to another field: then nothing moves.
    scope.after(0, () => {
      if (focusedField() || (keyboardHeight && isSeen())) return
      awaited = undefined
      board.classList.remove('up')
      moveTo(0)
    })
  })
}
