import { createLog } from './log'

const log = createLog('Emitter')

type Listener = (...payload: unknown[]) => void

/** Typed events (publish and subscribe): an event is a moment; what lasts is observable state instead. */
export class Emitter<Events extends { [Name in keyof Events]: unknown[] }> {
  #listeners = new Map<keyof Events, Set<Listener>>()

  /** Returns the function that stops listening. */
  on = <Name extends keyof Events>(
    name: Name,
    listener: (...payload: Events[Name]) => void,
  ): (() => void) => {
    // An entry of its own, so that the same function can listen twice and leave once.
    const entry: Listener = (...payload) => listener(...(payload as Events[Name]))
    const listeners = this.#listeners.get(name) ?? new Set()
    this.#listeners.set(name, listeners.add(entry))
    return () => void listeners.delete(entry)
  }

  /**
   * Calls every current listener, in the order in which they came; one that fails stops no other, and one that another
   * has just ended isn't called any more.
   */
  emit = <Name extends keyof Events>(name: Name, ...payload: Events[Name]): void => {
    const listeners = this.#listeners.get(name)
    for (const listener of [...(listeners ?? [])]) {
      if (!listeners?.has(listener)) continue
      try {
        listener(...payload)
      } catch (error) {
        log.error('a listener failed', { event: String(name), error })
      }
    }
  }
}
