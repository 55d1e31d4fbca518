import { compareStructural, computed } from 'mobx'
import { afterAll, aroundEach, expect } from 'vitest'

// While a view observes a computed value, MobX computes it again only after something observable in it has changed. In
// tests every computed value is kept like that, and compared with a new computation after each test. They differ if the
// getter reads something that MobX doesn't observe, such as a `#field`: make that observable, or exclude the getter in
// `makeAutoObservable`.

interface ComputedValue {
  name_: string
  keepAlive_: boolean
  scope_: unknown
  derivation(): unknown
  get(): unknown
}

const prototype: ComputedValue = Object.getPrototypeOf(computed(() => 0))
const { get } = prototype
const kept = new Set<ComputedValue>()

prototype.get = function () {
  this.keepAlive_ = true
  kept.add(this)
  return get.call(this)
}
afterAll(() => {
  prototype.get = get
})

aroundEach(async runTest => {
  await runTest()
  const old = [...kept].filter(one => !compareStructural(get.call(one), one.derivation.call(one.scope_)))
  kept.clear()
  expect(
    old.map(({ name_ }) => name_),
    'computed values that a view would show old',
  ).toEqual([])
})
