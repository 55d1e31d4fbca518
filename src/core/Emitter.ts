import { createLog } from './log'

const log = createLog('Emitter')

type Listener = (...payload: unknown[]) => void

/** Typed publish and subscribe. Events are moments; lasting state belongs in observables. */
export class Emitter<Events extends { [Name in keyof Events]: unknown[] }> {
  #listeners = new Map<keyof Events, Set<Listener>>()

  /** Returns the function that stops listening. */
  on = <Name extends keyof Events>(
    name: Name,
    listener: (...payload: Events[Name]) => void,
  ): (() => void) => {
    // A new function for each `on`, so that the same listener can be added twice and removed once.
    const entry: Listener = (...payload) => listener(...(payload as Events[Name]))
    const listeners = this.#listeners.get(name) ?? new Set()
    this.#listeners.set(name, listeners.add(entry))
    return () => void listeners.delete(entry)
  }

  /**
   * Calls the current listeners in order of arrival. One that throws doesn't stop the others; one removed
   * meanwhile is skipped.
   */
  emit = <Name extends keyof Events>(name: Name, ...payload: Events[Name]): void => {
    const listeners = this.#listeners.get(name)
    for (const listener of [...(listeners ?? [])]) {
      if (!listeners?.has(listener)) continue
      try {
        listener(...payload)
      } catch (error) {
        log.fault('a listener failed', { event: String(name), error })
      }
    }
  }
}
