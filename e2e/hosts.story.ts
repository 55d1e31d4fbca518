import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Sandbox, start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import type { Router } from '../src/navigation/Router'
import type { handToPaymentApp } from '../src/services/recharge/handToPaymentApp'
import { BarePhone, partsOfHost } from './bare/BarePhone'
import type { OS } from './bare/systemModules'
import { phonesScript } from './phonesScript'
import { signedIn } from './signedIn'
import { screensIn, VISITS, worldOf } from './visits'

let sandbox: Sandbox
beforeAll(async () => {
  sandbox = await start({ world, port: 0, pace: 0.1 })
})
afterAll(() => sandbox.stop())

async function open(system: OS, lacks: readonly string[]) {
  const { person, stored } = signedIn(sandbox, { diamonds: 200 })
  const phone = new BarePhone(phonesScript(system, sandbox), system, { stored, lacks })
  await phone.shown('scene')
  return { phone, parameters: worldOf({ sandbox }, person), router: phone.exported<typeof Router>('Router') }
}

/** By default all parts are taken away at once, and a few of them alone. */
const hosts = (['ios', 'android'] as const).flatMap(system => {
  const parts = partsOfHost(system)
  const alone = parts.filter((part, at) => process.env.ALL_STORIES || part.endsWith('View') || at % 7 === 0)
  return [
    [system, 'any part of its own', parts] as const,
    ...alone.map(part => [system, part, [part]] as const),
  ]
})

test.concurrent.for(hosts)(
  '%s: every screen opens on a host without %s',
  async ([system, _part, lacks], { expect }) => {
    const { phone, parameters, router } = await open(system, lacks)
    try {
      for (const name of screensIn(lacks.includes('AppMarketConfig') ? 'china' : 'global')) {
        router.gotoPage(name, VISITS[name].props?.(parameters) as never)
        await phone.shown(name)
        if (VISITS[name].isGate) router.runPopAction()
        else router.gotoPage('ChatPage')
        while (phone.tree.find(name)) await phone.pause(20)
      }
      await phone.press('scene')
      await phone.shown('chat-text-entry')
      expect(phone.faults).toEqual([])
    } finally {
      phone.end()
    }
  },
)

type Opened = Awaited<ReturnType<typeof open>>

/** What somebody does who needs a part of the host. */
const needs: Record<string, (opened: Opened) => unknown> = {
  LocalVideoView: ({ router, parameters }) =>
    router.gotoPage('MediaFullScreenPage', { mediaType: 'video', mediaUri: parameters.film }),
  async KuvoAlipayModule({ phone, router }) {
    router.gotoPage('MyDiamondPage')
    await phone.shown('MyDiamondPage')
    await phone.exported<typeof handToPaymentApp>('handToPaymentApp')('alipay', 'order')
  },
}
const cases = (['ios', 'android'] as const).flatMap(system =>
  Object.entries(needs).map(([part, need]) => [system, part, need] as const),
)

test.each(cases)('%s: who needs %s reads that the app is too old', async (system, part, need) => {
  const opened = await open(system, [part])
  const { toasts, faults, end } = opened.phone
  try {
    await need(opened)
    await expect.poll(() => toasts).toContain('This app version is too old. Please update')
    expect(faults).toEqual([])
  } finally {
    end()
  }
})

test.each(['ios', 'android'] as const)('%s: a notification without content is ignored', async system => {
  const { phone } = await open(system, [])
  try {
    await expect.poll(() => phone.asked.has('register')).toBe(true)
    phone.emit('push', null)
    phone.emit('token', null)
    expect(phone.faults).toEqual([])
  } finally {
    phone.end()
  }
})
