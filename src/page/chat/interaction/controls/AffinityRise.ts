import { makeAutoObservable, observableRef } from 'mobx'
import { Animated, Easing } from 'react-native'
import { Scope } from '../../../../core/Scope'
import { SECOND } from '../../../../core/time'
import {
  type AffinityAward,
  type AffinityChange,
  type AffinitySnapshot,
  affinityFraction,
  isLevelUp,
  opensSomething,
  sameAffinity,
  validAffinityAward,
} from './affinity'

const NOTICE_LASTS = 2 * SECOND
const MOVE = 760
/** Milliseconds to the end of a level, and again from the start of the next. */
const FILL = 620

/** State of the affinity meter. Animates points won and levels reached, one change after the other. */
export class AffinityRise {
  shown?: AffinitySnapshot
  /** Text beside the meter: the points won, the level just reached, and whether that unlocks part of the outfit. */
  notice: { amount: number; level?: number; opens: boolean } | null = null
  isReduced = false
  /** Filled part of the bar, from 0 to 1. */
  readonly fill = new Animated.Value(0)
  /** Progress of the rising text, from 0 to 1. */
  readonly noticeProgress = new Animated.Value(0)
  #newest?: AffinitySnapshot
  #levels: readonly number[] = []
  #isRunning = false
  #waiting: AffinityChange[] = []
  /** Ids of awards that aren't shown any more: those already shown, and the one from before the meter appeared. */
  readonly #known = new Set<string | undefined>()
  readonly #time = new Scope()

  constructor(value?: AffinitySnapshot, award: AffinityAward | null = null) {
    this.shown = this.#newest = value
    this.#known.add(award?.id)
    this.fill.setValue(affinityFraction(value))
    makeAutoObservable(this, { shown: observableRef, notice: observableRef }, { autoBind: true })
  }

  update(value: AffinitySnapshot | undefined, levels: readonly number[], award: AffinityAward | null = null) {
    const before = this.#newest
    this.#newest = value
    this.#levels = levels
    const won = this.#known.has(award?.id) ? undefined : validAffinityAward(award)
    if (won) {
      this.#known.add(award?.id)
      this.#waiting.push(won)
    } else if (this.#isRunning || sameAffinity(before, value)) return
    else if (before && value && isLevelUp(before, value))
      this.#waiting.push({ amount: 0, before, after: value })
    else return this.#show(value)
    this.#playNext()
  }

  #playNext() {
    if (this.#isRunning) return
    const change = this.#waiting.shift()
    if (!change) return
    const { amount, before, after } = change
    this.#isRunning = true
    this.#time.clear()
    this.#time.after(NOTICE_LASTS, this.endNotice)
    if (this.isReduced) {
      this.noticeProgress.setValue(0.4)
      this.fill.setValue(affinityFraction(after))
      this.reach(change)
      return this.endChange(change)
    }
    this.shown = before
    this.notice = { amount, opens: false }
    this.fill.setValue(affinityFraction(before))
    this.noticeProgress.setValue(0)
    const easing = Easing.out(Easing.quad)
    Animated.timing(this.noticeProgress, {
      toValue: 1,
      duration: NOTICE_LASTS,
      easing,
      useNativeDriver: true,
    }).start()
    const end = () => this.endChange(change)
    if (isLevelUp(before, after))
      this.#fillTo(1, FILL, () => {
        this.fill.setValue(0)
        this.reach(change)
        this.#fillTo(affinityFraction(after), FILL, end)
      })
    else {
      this.reach(change)
      this.#fillTo(affinityFraction(after), MOVE, end)
    }
  }

  reach({ amount, before, after }: AffinityChange) {
    const level = isLevelUp(before, after) ? after.level : undefined
    this.shown = after
    this.notice = {
      amount,
      level,
      opens: level !== undefined && opensSomething(this.#levels, before.level!, level),
    }
  }

  endNotice() {
    this.notice = null
  }

  /** Shows the next change, or a value that arrived during this one. The text ends by its own timer. */
  endChange({ before, after }: AffinityChange) {
    this.#isRunning = false
    const isKnown = [before, after].some(one => sameAffinity(one, this.#newest))
    if (this.#waiting.length) this.#playNext()
    else if (!isKnown) this.#show(this.#newest)
  }

  #show(value?: AffinitySnapshot) {
    this.shown = value
    this.fill.setValue(affinityFraction(value))
  }

  /** The native driver can't animate widths. */
  #fillTo(toValue: number, duration: number, then: () => void) {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(this.fill, { toValue, duration, easing, useNativeDriver: false }).start(
      ({ finished }) => finished && then(),
    )
  }

  setReduced(isReduced: boolean) {
    this.isReduced = isReduced
  }

  end() {
    this.#time.end()
    this.#waiting = []
    this.fill.stopAnimation()
    this.noticeProgress.stopAnimation()
  }
}
