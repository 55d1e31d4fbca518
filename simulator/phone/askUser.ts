/*
 * Builds a modal dialog from plain DOM elements and appends it to the page. It returns at once;
 * the user's choice arrives through the callbacks of the answers or `onDismiss`.
 */
import { isAndroid } from './address'
import { element } from './element'

interface Answer {
  text?: string
  style?: 'default' | 'cancel' | 'destructive'
  onPress?(): void
}

interface Question {
  title?: string
  message?: string
  /** Shown between message and buttons. */
  field?: HTMLInputElement
  answers: Answer[]
  /** Android only: a tap beside the dialog closes it. */
  canDismiss?: boolean
  onDismiss?(): void
}

/** Shows a dialog of the operating system, above the whole app. */
export function askUser({ title, message, field, answers, canDismiss, onDismiss }: Question) {
  // Removes the dialog before the callback runs, so a callback that opens another dialog doesn't
  // stack it on this one. `shade` is assigned further down, which works because only clicks call
  // this.
  const close = (then?: () => void) => {
    shade.remove()
    then?.()
  }
  const card = element('div', {
    class: 'card',
    role: 'alertdialog',
    'aria-label': title || message || '',
  })
  if (title) card.append(element('h2', {}, title))
  if (message) card.append(element('p', {}, message))
  if (field) card.append(field)
  const buttons = answers.map(({ text = 'OK', style = 'default', onPress }) => {
    const button = element('button', { class: style }, text)
    button.onclick = () => close(onPress)
    return button
  })
  card.append(element('div', { class: answers.length > 2 ? 'answers tall' : 'answers' }, ...buttons))
  const shade = element('div', { class: `question ${isAndroid ? 'android' : 'ios'}` }, card)
  shade.onclick = ({ target }) => {
    // Clicks inside the card bubble up to here too; the comparison lets only those on the shade
    // itself dismiss.
    if (target === shade && canDismiss) close(onDismiss)
  }
  document.body.append(shade)
  buttons.at(-1)?.focus({ preventScroll: true })
}
