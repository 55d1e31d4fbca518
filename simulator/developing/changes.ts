// What somebody changes shows on their phone at once. What only draws is drawn anew, a screen whose own code has
// changed begins anew, and else the app does. Whichever it is: they stay where they are, with what they had written.
import { Scope } from '../../src/core/Scope'
import { appStack } from '../../src/navigation/appStack'
import { PageRegistrar } from '../../src/navigation/PageRegistrar'
import { isRestarting } from '../native/host/restart'

type Field = HTMLInputElement | HTMLTextAreaElement
type Words = Record<string, string>

interface Place {
  /** What lies over the home screen, the lowest first. */
  screens: { name: string; passProps?: object }[]
  words: Words
}

declare global {
  /** With this the bundler's runtime takes a changed module in. */
  var __accept: (...change: unknown[]) => void
}

const KEY = 'place'
/** By then the code has changed, and what it draws. */
const REDRAWN = 100
/** Some fields wait for what a screen loads, and the composer's for a tap. */
const PATIENCE = 30_000

/** All fields by what they are called; those of one name are told apart by their order. */
function fields(): Map<string, Field> {
  const found = new Map<string, Field>()
  for (const field of document.querySelectorAll<Field>('#root :is(input, textarea)')) {
    let name = field.dataset.testid ?? field.ariaLabel ?? field.placeholder
    while (found.has(name)) name += '+'
    found.set(name, field)
  }
  return found
}

const written = (): Words => Object.fromEntries([...fields()].map(([name, { value }]) => [name, value]))

/** Writes into each field what it has lost, as soon as it is there. */
function write(words: Words) {
  const writing = new Scope()
  writing.every(REDRAWN, () => {
    for (const [name, field] of fields()) {
      const word = words[name]
      delete words[name]
      if (!word || field.value) continue
      // React overlooks a value that is set on the field itself.
      Reflect.set(Object.getPrototypeOf(field), 'value', word, field)
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  })
  writing.after(PATIENCE, writing.end)
}

const redrawing = new Scope()
const accept = globalThis.__accept
globalThis.__accept = (...change) => {
  const top = appStack.screens.at(-1)
  const before = top?.instance
  const words = written()
  accept(...change)
  redrawing.clear()
  redrawing.after(REDRAWN, () => {
    if (top?.instance !== before) top?.instance?.componentDidAppear?.()
    write(words)
  })
}

/** A function that one screen has handed to another is gone with the app. */
const isPlain = ({ passProps = {} }) => !Object.values(passProps).some(value => typeof value === 'function')

window.addEventListener('beforeunload', () => {
  if (isRestarting) return
  const open = appStack.branches[0]?.screens.slice(1) ?? []
  const lost = open.findIndex(screen => !isPlain(screen))
  const screens = open
    .slice(0, lost < 0 ? undefined : lost)
    .map(({ name, passProps }) => ({ name, passProps }))
  sessionStorage.setItem(KEY, JSON.stringify({ screens, words: written() } satisfies Place))
})

const kept = sessionStorage.getItem(KEY)
sessionStorage.removeItem(KEY)
if (kept) {
  const { screens, words } = JSON.parse(kept) as Place
  const stop = appStack.events.on('appeared', async () => {
    stop()
    for (const { name, passProps } of screens) {
      await PageRegistrar.load(name)
      await appStack.push('', { name, passProps, options: { animations: { push: { enabled: false } } } })
    }
    write(words)
  })
}
