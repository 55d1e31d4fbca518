import { expect, test } from 'vitest'
import { AsyncLock } from './AsyncLock'

test('a lock runs one step at a time, in order, and goes on after a failure', async () => {
  const lock = new AsyncLock()
  const ran: string[] = []
  const first = lock.synchronized(async () => {
    await new Promise(resolve => setTimeout(resolve, 2))
    ran.push('first')
    throw new Error('broken')
  })
  const second = lock.synchronized(() => ran.push('second'))
  await expect(first).rejects.toThrow('broken')
  await second
  expect(ran).toEqual(['first', 'second'])
})
