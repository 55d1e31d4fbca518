import { expect, test, vi } from 'vitest'
import { appEvents } from '../../core/AppEvents'
import { HOUR, MINUTE } from '../../core/time'
import type { ScriptUpdates } from '../../native/host/scriptUpdates'
import { channelOf, isKeyForChannel, UpdateChannel } from './UpdateChannel'
import { ScriptSync } from './UpdateSync'
import { decide, type Policy } from './VersionPolicy'

const keyOf = (payload: object) => `a.${btoa(JSON.stringify(payload))}.b`
const KEY = keyOf({ app: 'Home', platform: '1', type: '3' })

test.each([
  ['numbers as text', KEY, true],
  ['another app', keyOf({ app: 'home', platform: 1, type: 3 }), false],
  ['the other system', keyOf({ app: 'Home', platform: 2, type: 3 }), false],
  ['no token at all', 'key', false],
])('a key belongs to one app on one system: %s', (_case, key, isOurs) =>
  expect(isKeyForChannel(key, 'Home')).toBe(isOurs),
)

const ABROAD = {
  market: 'global',
  codePushEnabled: true,
  codePushDeploymentKey: KEY,
  codePushDomesticDeploymentKey: 'other',
  codePushServerUrl: 'https://updates.example/x',
  codePushAppName: 'Home',
}
test.each([
  ['China, unless it is switched off', {}, true],
  ['China, switched off', { codePushEnabled: false }, false],
  ['abroad', ABROAD, true],
  ['abroad with the Chinese key', { ...ABROAD, codePushDomesticDeploymentKey: KEY }, false],
  ['abroad over an open line', { ...ABROAD, codePushServerUrl: 'http://updates.example' }, false],
  ['abroad with a server that is only a query', { ...ABROAD, codePushServerUrl: 'https://x?y' }, false],
])('who takes script updates: %s', (_case, host, enabled) => expect(channelOf(host).enabled).toBe(enabled))

const HERE = { native: '1.9.0', script: '1.9.29', brand: 'samsung', shop: '' }
test.each<[string, Policy, Partial<typeof HERE>, { mayUpdate: boolean; isForced: boolean }]>([
  ['nothing is said', {}, {}, { mayUpdate: true, isForced: false }],
  [
    'this version waits',
    { other: { appNumber: '1.9.0 ', underway: true } },
    {},
    { mayUpdate: false, isForced: false },
  ],
  [
    'another maker’s does',
    { huawei: { appNumber: '1.9.0', underway: true } },
    {},
    { mayUpdate: true, isForced: false },
  ],
  [
    'a shop’s word comes first',
    { tencent: { appNumber: '1.9.0', underway: true }, other: {} },
    { shop: ' Tencent' },
    { mayUpdate: false, isForced: false },
  ],
  ['an old script', { lastForceRnNumber: '1.10.0' }, {}, { mayUpdate: true, isForced: true }],
  [
    'the script that shipped',
    { openForce: true, other: { appNumber: '1.9.0', rnNumber: '1.9.29' } },
    {},
    { mayUpdate: true, isForced: true },
  ],
])('the servers decide on updates: %s', (_case, policy, phone, decision) =>
  expect(decide(policy, { ...HERE, ...phone })).toEqual(decision),
)

/** Fake storage. */
function memory() {
  const values = new Map<string, string>()
  return {
    getItem: async (key: string) => values.get(key) ?? null,
    setItem: async (key: string, value: string) => void values.set(key, value),
  }
}

test('a script that doesn’t start is tried once; the next one is taken', async () => {
  const kept = memory()
  let newest = 'broken'
  /** Package that runs from the next start on. */
  let installed = ''
  let failed = ''
  const tried: string[] = []
  const host = {
    askOrigin: async () => ({ deploymentKey: KEY, serverUrl: 'https://updates.example' }),
    getNativeConfiguration: async () => ({}),
    queryUpdate: async () => (newest === installed ? null : { packageHash: newest, downloadUrl: '' }),
    async install({ packageHash }) {
      installed = packageHash
      tried.push(packageHash)
    },
    notifyReady: async () => (failed ? { status: 'failed', packageHash: failed } : undefined),
    clearRetryCounter() {},
    clearUpdates() {},
  } as ScriptUpdates
  const start = () => {
    // The host rolls back a script that fails to start.
    if (installed === 'broken') [installed, failed] = ['', installed]
    return new UpdateChannel(host, ABROAD, kept).sync()
  }
  expect([await start(), await start(), await start()]).toEqual(['installed', 'upToDate', 'upToDate'])
  newest = 'mended'
  expect(await start()).toBe('installed')
  expect(tried).toEqual(['broken', 'mended'])
})

test('a start that the host couldn’t hear of is confirmed with the next look for updates', async () => {
  const notifyReady = vi.fn(async () => undefined).mockRejectedValueOnce(new Error('busy'))
  const host = {
    askOrigin: async () => ({ deploymentKey: KEY, serverUrl: 'https://updates.example' }),
    getNativeConfiguration: async () => ({}),
    queryUpdate: async () => null,
    notifyReady,
  } as Partial<ScriptUpdates> as ScriptUpdates
  const channel = new UpdateChannel(host, ABROAD, memory())
  await expect(channel.confirm()).rejects.toThrow('busy')
  expect(await channel.sync()).toBe('upToDate')
  expect(notifyReady).toHaveBeenCalledTimes(2)
})

test('a newer script that has to run at once waits while somebody chooses a photo or writes', async () => {
  vi.useFakeTimers()
  const restart = { begin: vi.fn(async () => {}), isHarmless: true }
  let isReleased = false
  const updates = new ScriptSync({
    channel: {
      configure: async () => true,
      async sync({ onStatus } = {}) {
        const status = isReleased ? 'installed' : 'upToDate'
        onStatus?.(status)
        return status
      },
    },
    policy: { load: async () => {}, mayUpdate: true, isForced: true },
    restart,
  })
  await updates.start('7')
  isReleased = true
  const leaveFor = async (time: number) => {
    appEvents.emit('APP_STATE_CHANGE', 'background')
    await vi.advanceTimersByTimeAsync(time)
    appEvents.emit('APP_STATE_CHANGE', 'active')
    await vi.advanceTimersByTimeAsync(0)
  }
  await leaveFor(2 * MINUTE)
  restart.isHarmless = false
  await leaveFor(HOUR)
  expect(restart.begin).not.toHaveBeenCalled()
  restart.isHarmless = true
  await leaveFor(HOUR)
  expect(restart.begin).toHaveBeenCalledOnce()
})

test('a service that hands over another app’s key is refused, and asked again next time', async () => {
  const keys = [keyOf({ app: 'Other', platform: 1, type: 3 }), KEY]
  const askOrigin = vi.fn(async () => ({ deploymentKey: keys.shift(), serverUrl: 'https://updates.example' }))
  const host = {
    getNativeConfiguration: async () => ({}),
    askOrigin,
  } as Partial<ScriptUpdates> as ScriptUpdates
  const channel = new UpdateChannel(host, ABROAD, memory())
  expect(await channel.configure('5')).toBe(false)
  expect(await Promise.all([channel.configure(), channel.configure()])).toEqual([true, true])
  expect(askOrigin).toHaveBeenCalledTimes(2)
  const own = { deploymentKey: KEY, serverUrl: ABROAD.codePushServerUrl }
  expect(askOrigin).toHaveBeenCalledWith(expect.objectContaining(own))
})

test('a script with a wrong address for updates is replaced by the host’s own server, once the phone is online', async () => {
  const askOrigin = vi.fn<ScriptUpdates['askOrigin']>().mockRejectedValue(new Error('not found'))
  const queryUpdate = vi.fn<ScriptUpdates['queryUpdate']>().mockRejectedValueOnce(new Error('offline'))
  queryUpdate.mockResolvedValue({ packageHash: 'mended', downloadUrl: '' })
  const install = vi.fn(async () => {})
  const host = {
    ...{ askOrigin, queryUpdate, install },
    getNativeConfiguration: async () => ({}),
    notifyReady: async () => undefined,
  } as Partial<ScriptUpdates> as ScriptUpdates
  const channel = new UpdateChannel(host, ABROAD, memory())
  expect([await channel.configure('5'), await channel.configure('5')]).toEqual([false, true])
  expect(await channel.sync()).toBe('installed')
  expect(queryUpdate).toHaveBeenLastCalledWith({ deploymentKey: KEY, serverUrl: ABROAD.codePushServerUrl })

  // The address is right, but the service was out of reach: it may have a server of its own for this user.
  const serverUrl = 'https://testers.example'
  askOrigin.mockResolvedValue({ deploymentKey: KEY, serverUrl })
  await channel.sync()
  expect(askOrigin).toHaveBeenLastCalledWith(expect.objectContaining({ userId: '5' }))
  expect(queryUpdate).toHaveBeenLastCalledWith({ deploymentKey: KEY, serverUrl })
})

test('an address for updates that never answers keeps no newer script away', async () => {
  vi.useFakeTimers()
  const host = {
    askOrigin: () => new Promise(() => {}),
    getNativeConfiguration: async () => ({}),
    queryUpdate: async () => ({ packageHash: 'mended', downloadUrl: '' }),
    notifyReady: async () => undefined,
    install: async () => {},
  } as Partial<ScriptUpdates> as ScriptUpdates
  const synced = new UpdateChannel(host, ABROAD, memory()).sync()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(await synced).toBe('installed')
})

test('a script that waits for the next start is loaded once, and still waits after a look without a network', async () => {
  const install = vi.fn(async () => {})
  const queryUpdate = vi.fn(async () => ({ packageHash: 'newer', downloadUrl: '' }))
  const host = {
    askOrigin: async () => ({ deploymentKey: KEY, serverUrl: 'https://updates.example' }),
    getNativeConfiguration: async () => ({}),
    notifyReady: async () => undefined,
    install,
    queryUpdate,
  } as Partial<ScriptUpdates> as ScriptUpdates
  const channel = new UpdateChannel(host, ABROAD, memory())
  expect([await channel.sync(), await channel.sync()]).toEqual(['installed', 'installed'])
  expect(install).toHaveBeenCalledTimes(1)
  queryUpdate.mockRejectedValue(new Error('no network'))
  expect(await channel.sync()).toBe('installed')
})

test('a refused package is loaded again only if the user asks for it, a mended one at once', async () => {
  const loaded: string[] = []
  let newest = 'forged'
  const host = {
    askOrigin: async () => ({ deploymentKey: KEY, serverUrl: 'https://updates.example' }),
    getNativeConfiguration: async () => ({}),
    notifyReady: async () => undefined,
    queryUpdate: async () => ({ packageHash: newest, downloadUrl: '' }),
    async install({ packageHash }) {
      loaded.push(packageHash)
      if (packageHash === 'forged') throw Object.assign(new Error(''), { code: 'NOT_OURS' })
    },
  } as Partial<ScriptUpdates> as ScriptUpdates
  const channel = new UpdateChannel(host, ABROAD, memory())
  expect([await channel.sync(), await channel.sync()]).toEqual(['refused', 'upToDate'])
  expect(loaded).toEqual(['forged'])
  expect(await channel.sync({ isAsked: true })).toBe('refused')
  newest = 'mended'
  expect(await channel.sync()).toBe('installed')
  expect(loaded).toEqual(['forged', 'forged', 'mended'])
})
