import { makeAutoObservable, observableRef } from 'mobx'
import { Animated, Easing } from 'react-native'
import { Scope } from '../../../../core/Scope'
import { SECOND } from '../../../../core/time'
import { type AffinitySnapshot, affinityFraction, opensSomething, sameAffinity } from './affinity'

const TOLD_FOR = 2 * SECOND
const FILL = 620

/** What the meter shows. A level that is reached is seen being reached, and told. */
export class AffinityRise {
  shown?: AffinitySnapshot
  /** The level that was just reached, and whether it opens something of the outfit. */
  told: { level: number; opens: boolean } | null = null
  isReduced = false
  /** Of the bar, from 0 to 1. */
  readonly fill = new Animated.Value(0)
  /** How far the words have risen. */
  readonly words = new Animated.Value(0)
  #newest?: AffinitySnapshot
  #isRising = false
  readonly #time = new Scope()

  constructor(value?: AffinitySnapshot) {
    this.shown = this.#newest = value
    this.fill.setValue(affinityFraction(value))
    makeAutoObservable(
      this,
      { shown: observableRef, told: observableRef, fill: false, words: false },
      { autoBind: true },
    )
  }

  update(value: AffinitySnapshot | undefined, levels: readonly number[]) {
    const before = this.#newest
    this.#newest = value
    if (this.#isRising || sameAffinity(before, value)) return
    if (before?.level && value?.level && value.level > before.level) this.#rise(value, before.level, levels)
    else this.#show(value)
  }

  #rise(value: AffinitySnapshot, from: number, levels: readonly number[]) {
    const level = value.level!
    const told = { level, opens: opensSomething(levels, from, level) }
    this.#isRising = true
    this.#time.clear()
    if (this.isReduced) {
      this.words.setValue(0.4)
      this.#reach(value, told)
      this.fill.setValue(affinityFraction(value))
      return this.endRise()
    }
    this.words.setValue(0)
    this.#fillTo(1, () => {
      this.fill.setValue(0)
      this.#reach(value, told)
      Animated.timing(this.words, {
        toValue: 1,
        duration: TOLD_FOR,
        easing: Easing.out(Easing.quad),
        useNativeDriver: true,
      }).start()
      this.#fillTo(affinityFraction(value), this.endRise)
    })
  }

  #reach(value: AffinitySnapshot, told: AffinityRise['told']) {
    this.shown = value
    this.told = told
    this.#time.after(TOLD_FOR, this.endWords)
  }

  endWords() {
    this.told = null
  }

  /** The words go on by themselves. */
  endRise() {
    this.#isRising = false
    if (!sameAffinity(this.shown, this.#newest)) this.#show(this.#newest)
  }

  #show(value?: AffinitySnapshot) {
    this.shown = value
    this.fill.setValue(affinityFraction(value))
  }

  /** The bar's width can't be moved by the phone's own driver. */
  #fillTo(toValue: number, then: () => void) {
    const easing = Easing.out(Easing.cubic)
    Animated.timing(this.fill, { toValue, duration: FILL, easing, useNativeDriver: false }).start(
      ({ finished }) => finished && then(),
    )
  }

  setReduced(isReduced: boolean) {
    this.isReduced = isReduced
  }

  end() {
    this.#time.end()
    this.fill.stopAnimation()
    this.words.stopAnimation()
  }
}
