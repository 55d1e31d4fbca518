import { vi } from 'vitest'
import { Scope } from '../../src/core/Scope'
import { type Connectivity, network } from '../../src/native/network'

/**
 * The connection of a test's phone. Requests that are in flight when it breaks hang, as on phones that don't end them;
 * while it is broken they fail at once. Call it after `fetch` was replaced.
 */
export function phoneLine() {
  const listeners = new Set<(state: Connectivity) => void>()
  const online = globalThis.fetch
  let isConnected = true
  let losses = 0
  let breaking: { path: string; takes: number } | undefined
  const state = () => ({ isConnected, type: isConnected ? 'cellular' : 'none' })
  const lose = () => {
    losses++
    change(false)
  }
  const change = (isNowConnected: boolean) => {
    isConnected = isNowConnected
    for (const listener of [...listeners]) listener(state())
  }
  vi.spyOn(network, 'watch').mockImplementation(listener => {
    const tell: typeof listener = news => listener(news)
    listeners.add(tell)
    tell(state())
    return () => void listeners.delete(tell)
  })
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    if (!isConnected) throw new TypeError('Network request failed')
    const [url, options] = request
    if (breaking && new URL(String(url)).pathname === breaking.path) {
      const { takes } = breaking
      breaking = undefined
      lose()
      await new Scope().pause(takes)
      return online(url, { ...options, signal: undefined })
    }
    const before = losses
    const response = await online(...request)
    return before === losses ? response : new Promise(() => {})
  })
  return {
    lose,
    restore: () => change(true),
    /** Breaks the line as the next request for this path is sent. The server carries it out, and needs that long. */
    breakAt(path: string, takes: number) {
      breaking = { path, takes }
    },
  }
}
