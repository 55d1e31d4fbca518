/*
 * Connects the app's services to a sandbox server in memory and lets badges join it through the
 * shared surroundings. The fake clock, the replaced `fetch` and the login are set up first; the
 * returned helpers then add badges and pass time.
 */
import { configure } from 'mobx'
import { onTestFinished, vi } from 'vitest'
import { Sandbox } from '../../../sandbox/Sandbox'
import { tinyWorld } from '../../../sandbox/testing/tinyWorld'
import { KeyedI18n } from '../../../src/i18n/KeyedI18n'
import { LanguageKey } from '../../../src/i18n/texts'
import { UserCenter } from '../../../src/services/account/UserCenter'
import { ServiceManager } from '../../../src/services/requests/ServiceManager'
import { nativeToast } from '../../native/toast'
import { Badge, type BadgeMemory } from '../Badge'
import { surroundings } from '../Surroundings'

configure({ enforceActions: 'always' })

/** A signed-in user, a server, and simulated badges. Time stands still until the test passes it. */
export async function openDevices() {
  // `setImmediate` stays real, because `soon` needs it to let pending work proceed while the clock
  // stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  const warned = vi.spyOn(console, 'warn')
  const told = vi.spyOn(nativeToast, 'show')
  KeyedI18n.setLang(LanguageKey.enUS)
  const sandbox = new Sandbox({ world: tinyWorld, pace: 0 })
  const asked: { path: string; body: Record<string, unknown> }[] = []
  vi.stubGlobal('fetch', (url: string, request: RequestInit) => {
    asked.push({ path: new URL(url).pathname, body: JSON.parse(String(request.body ?? '{}')) })
    return sandbox.fetch(url, request)
  })
  await ServiceManager.init()
  const person = sandbox.welcome({ isGuest: false, name: 'Ada' })
  UserCenter.didLogin({ userId: person.id }, sandbox.records.startSession(person))
  const badges: Badge[] = []
  onTestFinished(() => {
    // The surroundings are shared by the whole module, so badges left in them would turn up in the
    // next test.
    for (const badge of badges) badge.end()
    UserCenter.logout()
    // MobX merely warns about state changed outside an action; this makes such a warning fail the
    // test.
    const ofMobx = warned.mock.calls.filter(([text]) => String(text).startsWith('[MobX]'))
    if (ofMobx.length) throw new Error(String(ofMobx[0]))
  })

  /** Passes time until `check` doesn't throw any more, at most two minutes. */
  const soon = async <T>(check: () => T): Promise<T> => {
    // Measured on the fake clock: 120,000 ms in steps of 100 are about 1200 tries, after which the
    // last error of `check` is thrown.
    const end = Date.now() + 120_000
    for (;;) {
      try {
        return check()
      } catch (error) {
        if (Date.now() > end) throw error
      }
      await new Promise(setImmediate)
      await vi.advanceTimersByTimeAsync(100)
    }
  }
  return {
    sandbox,
    person,
    soon,
    /** All requests with their bodies; encrypted ones stay encrypted. */
    asked,
    words: () => told.mock.calls.map(([{ message }]) => message),
    /** Adds a badge that is on; `isOwn` binds it to the user. */
    badge(memory: Partial<BadgeMemory> = {}, isOwn = false) {
      const device = sandbox.badges.make()
      // The server's record and the badge's own memory both have to say that it is bound.
      if (isOwn) Object.assign(device, { owner: person.id, isBound: true, name: 'Shelf' })
      const { address, WebSocket } = sandbox
      const life = { surroundings, address, WebSocket }
      // `memory` comes last and can override the defaults, such as `isOn: false`. No pace is
      // given, so the badge takes its full times, which `soon` passes.
      const badge = new Badge({ macId: device.macId, isOn: true, isBound: isOwn, ...memory }, life)
      badges.push(badge)
      return { badge, device }
    },
  }
}
