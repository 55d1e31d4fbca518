import { appEvents } from '../core/AppEvents'
import { LatestTask } from '../core/LatestTask'
import { Scope } from '../core/Scope'
import { MINUTE, SECOND } from '../core/time'
import { onReconnect } from './onReconnect'
import { NoAnswer } from './requests/ApiResponse'
import { toastUnlessLoaded } from './Toast'

/** Milliseconds. Nothing changes on another phone during a look at a notification. */
const SHORT_WHILE = 5 * SECOND

interface KeepLoadedOptions {
  /** People also return to a form when they go on writing after a minute in which nobody touched a text field. */
  isForm?: boolean
  /** Doesn't load again when the user returns to the app: for data that may be out of date without harm. */
  isOnce?: boolean
  /** Whether something has got lost since, as the answer to a press: then `load` runs at the next chance, too. */
  isMissing?: () => boolean
}

/**
 * Loads what a screen shows: now, and again when the user returns to the app, since another phone may have changed it.
 * If a request gets no answer meanwhile, `load` runs again at each chance until it has them all: once the phone is
 * online, and at each return, however short the absence. Returns the function that ends this.
 *
 * `load` also runs without a user action, so it must neither block the screen nor replace what the user reads or types.
 * It returns the promise of all its requests. It may reject: people are told why until it has succeeded once, later it
 * is only logged. What has defaults runs in `background`.
 */
export const keepLoaded = (load: () => unknown, options: KeepLoadedOptions = {}): (() => void) =>
  repeat(load, options, false)

/**
 * Does the same from the first return on: for a store that loads by itself when its screen opens, and repeats that until
 * it has succeeded.
 */
export const reloadOnReturn = (
  load: () => unknown,
  options: Pick<KeepLoadedOptions, 'isForm'> = {},
): (() => void) => repeat(load, options, true)

function repeat(
  load: () => unknown,
  { isForm = false, isOnce = false, isMissing = () => false }: KeepLoadedOptions,
  isLoaded: boolean,
): () => void {
  const life = new Scope()
  const loading = new LatestTask()
  let isKnown = isLoaded
  let isDue = !isLoaded
  let touchedAt = Date.now()
  /** Undefined while the app is active. */
  let leftAt: number | undefined
  const run = () => {
    if (!isDue && !isMissing()) return
    touchedAt = Date.now()
    const { count } = NoAnswer
    loading
      .run(
        async () => load(),
        () => {
          isKnown = true
          isDue = NoAnswer.count > count
        },
      )
      .catch(error => toastUnlessLoaded(isKnown)(error))
  }
  life.own(loading.cancel)
  life.own(
    appEvents.on('APP_STATE_CHANGE', state => {
      if (state !== 'active') {
        leftAt ??= Date.now()
        return
      }
      isDue ||= !isOnce && leftAt !== undefined && Date.now() - leftAt > SHORT_WHILE
      leftAt = undefined
    }),
  )
  life.own(onReconnect(run))
  if (isForm)
    life.own(
      appEvents.on('WRITING_BEGINS', () => {
        const isReturn = Date.now() - touchedAt >= MINUTE
        touchedAt = Date.now()
        if (!isReturn) return
        isDue = true
        run()
      }),
    )
  run()
  return life.end
}
