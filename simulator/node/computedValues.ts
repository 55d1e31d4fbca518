import { compareStructural, computed } from 'mobx'
// A private class, so package.json names an exact version.
import type { ComputedValue } from 'mobx/dist/core/computedvalue.js'
import { afterAll, aroundEach, expect } from 'vitest'
import { restore } from './restore'

// While a view observes a computed value, MobX computes it again only after something observable in it has changed. In
// tests every computed value is kept like that, and compared with a new computation after each test. They differ if the
// getter reads something that MobX doesn't observe, such as a `#field`: make that observable, or exclude the getter in
// `makeAutoObservable`.

// MobX has no public way to keep all of them, hence its internal class: the type check notices if that changes.
const prototype: ComputedValue<unknown> = Object.getPrototypeOf(computed(() => 0))
const { get } = prototype
const kept = new Set<ComputedValue<unknown>>()

prototype.get = function () {
  this.keepAlive_ = true
  kept.add(this)
  return get.call(this)
}
afterAll(() => {
  prototype.get = get
})

aroundEach(async runTest => {
  kept.clear()
  await runTest()
  // The test's clock and spies would give both the same.
  restore()
  const old = [...kept].filter(one => !compareStructural(get.call(one), one.derivation.call(one.scope_)))
  expect(
    old.map(({ name_ }) => name_),
    'computed values that a view would show old',
  ).toEqual([])
})
