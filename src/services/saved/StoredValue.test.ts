import { expect, test } from 'vitest'
import { StoredValue } from './StoredValue'

test('of what is added at the same time nothing is lost, however slow the phone’s storage is', async () => {
  let stored: string | null = null
  const storage = {
    getItem: async () => stored,
    async setItem(_key: string, value: string) {
      await new Promise(setImmediate)
      stored = value
    },
  }
  const list = new StoredValue<number[]>(storage, 'unclear_orders_v1', known => (known ?? []) as number[])
  await Promise.all([1, 2, 3].map(added => list.change(known => [...known, added])))
  expect(await list.read()).toEqual([1, 2, 3])
})
