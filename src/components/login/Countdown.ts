import { makeAutoObservable } from 'mobx'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** Seconds until something may be asked for again; right also after the phone has slept. */
export class Countdown {
  seconds = 0
  #ticks = new Scope()
  #end = 0

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start(seconds: number) {
    this.stop()
    this.seconds = seconds
    this.#end = Date.now() + seconds * SECOND
    this.#ticks = new Scope()
    this.#ticks.every(SECOND, this.tick)
    this.tick()
  }

  tick() {
    // On a clock that was put back it counts on, not longer than before.
    this.#end = Math.min(this.#end, Date.now() + this.seconds * SECOND)
    this.seconds = Math.max(0, Math.ceil((this.#end - Date.now()) / SECOND))
    if (!this.seconds) this.#ticks.end()
  }

  stop() {
    this.#ticks.end()
    this.seconds = 0
  }
}
