// Applies code changes without losing the developer's place. Changed components are drawn again, a screen whose own
// code changed is mounted anew, and otherwise the app restarts. In all cases the open screens and the text in their
// fields are restored.
import { Scope } from '../../src/core/Scope'
import { appStack } from '../../src/navigation/appStack'
import { PageRegistrar } from '../../src/navigation/PageRegistrar'
import { isRestarting } from '../native/host/restart'

type Field = HTMLInputElement | HTMLTextAreaElement
type Words = Record<string, string>

interface Place {
  /** Screens above the home screen, the lowest first. */
  screens: { name: string; passProps?: object }[]
  words: Words
}

declare global {
  /** Called by the bundler's runtime to load a changed module. */
  var __accept: (...change: unknown[]) => void
}

const KEY = 'place'
/** Milliseconds until the changed code has loaded and drawn. */
const REDRAWN = 100
/** Milliseconds: some fields appear only once a screen has loaded its data, or after a tap. */
const MAX_WAIT = 30_000

/** Returns all fields by test id, label or placeholder; a "+" is added for each further one of the same name. */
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

/** Restores the text of each empty field once it appears. */
function write(words: Words) {
  const writing = new Scope()
  writing.every(REDRAWN, () => {
    for (const [name, field] of fields()) {
      const word = words[name]
      delete words[name]
      if (!word || field.value) continue
      // React ignores a value that is set on the element itself: its own setter has to be bypassed.
      Reflect.set(Object.getPrototypeOf(field), 'value', word, field)
      field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    }
  })
  writing.after(MAX_WAIT, writing.end)
}

const redrawing = new Scope()
const accept = globalThis.__accept
globalThis.__accept = (...change) => {
  const words = written()
  accept(...change)
  redrawing.clear()
  redrawing.after(REDRAWN, () => write(words))
}

/** Functions can't be stored, so screens that received one aren't restored. */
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
