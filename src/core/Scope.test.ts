import { beforeEach, expect, test, vi } from 'vitest'
import { Scope } from './Scope'

beforeEach(() => void vi.useFakeTimers())

test('a scope ends its members in reverse order, once, and releases what comes too late', () => {
  const heard: string[] = []
  const scope = new Scope()
  scope.own(() => heard.push('cleared'))
  scope.clear()
  scope.own(() => heard.push('socket'))
  scope.own({ remove: () => heard.push('listener') })
  const early = scope.own(() => heard.push('early'))
  early()
  early()
  scope.end()
  scope.end()
  scope.own(() => heard.push('late'))
  expect(heard).toEqual(['cleared', 'early', 'listener', 'socket', 'late'])
})

test('timers stop with their scope, and a member that fails to end keeps no other alive', () => {
  const ticks = vi.fn()
  const scope = new Scope()
  scope.every(10, ticks)
  scope.after(15, ticks)
  const cancel = scope.after(12, ticks)
  vi.advanceTimersByTime(10)
  cancel()
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  scope.own(() => {
    throw new Error('stuck')
  })
  scope.end()
  vi.advanceTimersByTime(100)
  expect(ticks).toHaveBeenCalledTimes(1)
  expect(errors).toHaveBeenCalledTimes(1)
})
