import { expect, test } from 'vitest'
import { storage } from '../../native/files/storage'
import { StoredValue } from './StoredValue'

test('of what is added at the same time nothing is lost', async () => {
  const list = new StoredValue<number[]>(storage, 'unclear_orders_v1', stored => (stored ?? []) as number[])
  await Promise.all([1, 2, 3].map(added => list.change(known => [...known, added])))
  expect(await list.read()).toEqual([1, 2, 3])
})
