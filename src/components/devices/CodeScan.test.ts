import { expect, onTestFinished, test, vi } from 'vitest'
import { phoneLine } from '../../../sandbox/testing/phoneLine'
import { openDevices } from '../../../simulator/badge/testing/openDevices'
import { appEvents } from '../../core/AppEvents'
import { UserCenter } from '../../services/account/UserCenter'
import { badgeIn, CodeScan, computerIn } from './CodeScan'

test.each([
  ['a badge', 'https://a.b/c?mac=A4%3ACF:12', { badge: 'A4:CF:12', computer: '' }],
  ['a badge, later in the address', 'x?y=1&MAC=12#3&z', { badge: '12#3', computer: '' }],
  ['a computer, whatever stands beside it', 'CLIENTID=pc%3A1#x?mac=2', { badge: '2', computer: 'pc:1' }],
  ['a badge and a computer that can’t be decoded', 'x?clientId=%E4%&mac=12%', { badge: '', computer: '' }],
  ['an address that is none', 'mac=12', { badge: '', computer: '' }],
])('the code of %s', (_case, code, parts) =>
  expect({ badge: badgeIn(code), computer: computerIn(code) }).toEqual(parts),
)

/** Called with each device that is announced; the event is repeated without one. */
function hearBindings() {
  const bound = vi.fn()
  onTestFinished(appEvents.on('EVENT_TOLVI_BIND', device => void (device && bound(device))))
  return bound
}

async function openScan() {
  const world = await openDevices()
  const added = vi.fn()
  return { ...world, added, scan: new CodeScan(added) }
}

test('a badge is bound once it agrees, however often the camera reads its code', async () => {
  const { badge, soon, scan, added } = await openScan()
  const { badge: own, device } = badge({ network: '4G' })
  const bound = hearBindings()
  const code = await soon(() => {
    if (own.face.kind !== 'code') throw own.face
    return own.face.text
  })
  scan.read(code)
  scan.read(code)
  expect(scan.pendingStep).toBe('badge')
  await soon(() => expect(added.mock.calls).toEqual([[{ serialNumber: device.toySn, isBind: true }]]))
  expect(bound.mock.calls).toEqual([[{ toySn: device.toySn }]])
  expect(own.face).toEqual({ kind: 'bound' })
})

test('a badge that agrees after its scanner has closed is announced, and only while its user is signed in', async () => {
  const { badge, soon, scan, added, asked, words } = await openScan()
  const bound = hearBindings()
  const questions = (name: string) => asked.filter(({ path }) => path.endsWith(name)).length
  const leaveDuringBinding = async (next: CodeScan) => {
    const { device } = badge({ isOn: false })
    const before = questions('asyncBind')
    next.read(`x?mac=${device.macId}`)
    await soon(() => expect(questions('asyncBind')).toBe(before + 1))
    next.end()
    return device
  }
  const device = await leaveDuringBinding(scan)
  device.isBound = true
  await soon(() => expect(bound.mock.calls).toEqual([[{ toySn: device.toySn }]]))

  const another = await leaveDuringBinding(new CodeScan(added))
  UserCenter.logout()
  another.isBound = true
  const before = questions('queryBindResult')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(questions('queryBindResult')).toBe(before)
  expect([bound.mock.calls.length, added.mock.calls, words()]).toEqual([1, [], []])
})

test.each<[string, (world: Awaited<ReturnType<typeof openScan>>) => Promise<() => void>]>([
  [
    'a computer',
    async ({ sandbox, scan, soon }) => {
      scan.read('clientId=pc:1')
      await soon(() => expect(scan.computer).toBe('pc:1'))
      void scan.signInNew()
      return () => sandbox.badges.run('pc:1', () => {})
    },
  ],
  [
    'a badge that has just joined its Wi-Fi',
    async ({ badge, scan }) => {
      const { badge: own, device } = badge({ isOn: false, network: '4G' })
      void scan.bindNew(device.macId)
      return () => own.press()
    },
  ],
])('%s is bound even if the user leaves while it comes online', async (_name, begin) => {
  const world = await openScan()
  const bound = hearBindings()
  const comeUp = await begin(world)
  world.scan.end()
  await vi.advanceTimersByTimeAsync(5000)
  expect(bound).not.toHaveBeenCalled()
  comeUp()
  await world.soon(() => expect(bound).toHaveBeenCalledTimes(1))
  expect(world.added).not.toHaveBeenCalled()
})

test('a badge that is scanned again while its first binding still runs is announced once', async () => {
  const { badge, soon, scan, added, asked } = await openScan()
  const bound = hearBindings()
  const { device } = badge({ isOn: false })
  scan.read(`x?mac=${device.macId}`)
  await soon(() => expect(asked.at(-1)?.path).toContain('asyncBind'))
  scan.end()
  new CodeScan(added).read(`x?mac=${device.macId}`)
  await soon(() => expect(asked.filter(({ path }) => path.endsWith('asyncBind'))).toHaveLength(2))
  device.isBound = true
  await soon(() => expect(added).toHaveBeenCalledTimes(1))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(bound).toHaveBeenCalledTimes(1)
})

test('a badge that agrees while the phone is offline is announced once it is back', async () => {
  const { badge, soon, scan, asked, words } = await openScan()
  const bound = hearBindings()
  const { device } = badge({ isOn: false })
  const line = phoneLine()
  scan.read(`x?mac=${device.macId}`)
  await soon(() => expect(asked.at(-1)?.path).toContain('asyncBind'))
  line.lose()
  device.isBound = true
  await soon(() => expect(words()).toEqual(['Request failed. Please try again later']))
  scan.end()
  expect(bound).not.toHaveBeenCalled()
  line.restore()
  await soon(() => expect(bound.mock.calls).toEqual([[{ toySn: device.toySn }]]))
})

test('a badge that stays offline is given up, a wrong code at once, and the camera goes on', async () => {
  const { badge, soon, scan, words } = await openScan()
  // One toast for as long as the code stays in view.
  for (let count = 0; count < 20; count++) {
    scan.read('https://elsewhere.invalid')
    await vi.advanceTimersByTimeAsync(500)
  }
  expect(words()).toEqual(['Invalid QR code'])
  const { device } = badge({ isOn: false })
  scan.read('https://nowhere.invalid')
  scan.read(`x?mac=${device.macId}`)
  expect(scan.pendingStep).toBe('badge')
  await soon(() => expect(words()).toEqual(['Invalid QR code', 'Invalid QR code', 'Binding failed']))
  expect(scan.pendingStep).toBeUndefined()
})

test('somebody else’s badge and a wrong code in one picture are refused once for as long as they stay in view', async () => {
  const { sandbox, badge, scan, words, asked } = await openScan()
  const { device } = badge({}, true)
  device.owner = sandbox.welcome({ isGuest: false }).id
  const look = async () => {
    for (let count = 0; count < 20; count++) {
      for (const code of [`x?mac=${device.macId}`, 'https://elsewhere.invalid']) scan.read(code)
      await vi.advanceTimersByTimeAsync(500)
    }
  }
  const refusals = ['Binding failed', 'Invalid QR code']
  await look()
  expect(words()).toEqual(refusals)
  await vi.advanceTimersByTimeAsync(1000)
  await look()
  expect(words()).toEqual([...refusals, ...refusals])
  expect(asked.filter(({ path }) => path.endsWith('asyncBind'))).toHaveLength(2)
})

test('a computer signs in only after a yes, as a new one or as one of those that are known', async () => {
  const { sandbox, soon, scan, added } = await openScan()
  const signedIn = vi.fn()
  sandbox.badges.run('pc:1', signedIn)
  const meet = () => {
    scan.read('https://a.b?clientId=pc:1')
    return soon(() => expect(scan).toMatchObject({ computer: 'pc:1', pendingStep: undefined }))
  }
  await meet()
  scan.refuse()
  for (let count = 0; count < 20; count++) {
    await vi.advanceTimersByTimeAsync(500)
    scan.read('https://a.b?clientId=pc:1')
  }
  expect(scan.computer).toBeUndefined()
  // After it was out of view the same code is asked about again.
  await vi.advanceTimersByTimeAsync(5000)
  await meet()
  expect([scan.computers, signedIn.mock.calls]).toEqual([[], []])
  void scan.signInNew()
  await soon(() => expect(added).toHaveBeenCalledTimes(1))
  const [{ serialNumber }] = added.mock.calls[0]!
  expect(serialNumber).toMatch(/^VPC/)
  expect(signedIn.mock.calls).toEqual([[{ name: 'Ada' }]])

  const again = vi.fn()
  const next = new CodeScan(again)
  next.read('clientId=pc:1')
  await soon(() => expect(next.computers).toMatchObject([{ toySn: serialNumber }]))
  void next.signIn()
  await soon(() => expect(again.mock.calls).toEqual([[{ serialNumber, isBind: false }]]))
})

test('a computer that never comes up can be tried again; who leaves hears no more of it', async () => {
  const { soon, scan, added, words } = await openScan()
  scan.read('clientId=pc:2')
  await soon(() => expect(scan.computer).toBe('pc:2'))
  void scan.signInNew()
  await soon(() => expect(words()).toEqual(['The device is offline']))
  expect(scan).toMatchObject({ computer: 'pc:2', pendingStep: undefined })
  void scan.signInNew()
  scan.end()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(words()).toHaveLength(1)
  expect(added).not.toHaveBeenCalled()
})
