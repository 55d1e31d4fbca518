import { makeAutoObservable, observableRef } from 'mobx'
import type { Point } from '../../../core/geometry'
import { Scope } from '../../../core/Scope'
import type { Rect } from '../gestures/picture'
import type { ReportStage } from '../reportOutfitInteraction'
import { curtainDelay, durationForMotion } from './curtain'

const REMEMBERED = 64

/** Star effect of one reaction, and the room that it has to fit in. */
export interface CurtainShow {
  token: number
  touch: Point
  stage: Rect
  controls: Rect[]
  isReduced: boolean
  /** True for a rare variant of the reaction. */
  alternate: boolean
}

export interface CurtainsHost {
  report: ReportStage
  /** Called when the stars begin to fall. */
  celebrate(token: number, duration: number): void
}

/** Shows the star effect of a reaction, once for each; a new one replaces the last. */
export class Curtains {
  readonly #host: CurtainsHost
  shown: CurtainShow | null = null
  #tokens: number[] = []
  #started?: number
  readonly #missing = new Set<string>()
  readonly #time = new Scope()

  constructor(host: CurtainsHost) {
    this.#host = host
    makeAutoObservable(this, { shown: observableRef, has: false }, { autoBind: true })
  }

  has = (token: number) => this.#tokens.includes(token)

  show(show: CurtainShow) {
    this.#tokens = [...this.#tokens, show.token].slice(-REMEMBERED)
    if (this.shown) this.report('superseded')
    this.#started = undefined
    this.shown = show
    this.report('scheduled')
    this.#endAfter(curtainDelay + durationForMotion(show.isReduced))
  }

  started(token: number, duration: number) {
    if (this.shown?.token !== token || this.#started === token) return
    this.#started = token
    this.#endAfter(duration)
    this.report('started')
    this.#host.celebrate(token, duration)
  }

  report(reason: string) {
    if (!this.shown) return
    const { token, alternate } = this.shown
    this.#host.report('reaction_effect', { reaction_token: token, alternate, reason })
  }

  /** Reports a picture that can't be loaded, once. */
  missing(reason: string) {
    if (this.#missing.has(reason)) return
    this.#missing.add(reason)
    this.#host.report('reaction_effect_asset', { reason })
  }

  #endAfter(duration: number) {
    this.#time.clear()
    this.#time.after(duration, this.end)
  }

  end() {
    this.#time.clear()
    this.#started = undefined
    this.shown = null
  }
}
