import { makeAutoObservable } from 'mobx'
import { Scope } from '../../core/Scope'
import { SECOND } from '../../core/time'

/** Counts the seconds until another request is allowed. Stays correct while the phone sleeps. */
export class Countdown {
  seconds = 0
  #ticks = new Scope()
  #end = 0

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true })
  }

  start(seconds: number, since = Date.now()) {
    this.stop()
    this.seconds = seconds
    this.#end = since + seconds * SECOND
    this.#ticks = new Scope()
    this.#ticks.every(SECOND, this.tick)
    this.tick()
  }

  tick() {
    // If the phone's clock was set back, the countdown must not get longer.
    this.#end = Math.min(this.#end, Date.now() + this.seconds * SECOND)
    this.seconds = Math.max(0, Math.ceil((this.#end - Date.now()) / SECOND))
    if (!this.seconds) this.#ticks.end()
  }

  stop() {
    this.#ticks.end()
    this.seconds = 0
  }
}
