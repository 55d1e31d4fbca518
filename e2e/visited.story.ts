import { test } from 'vitest'
import { start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import type { Router } from '../src/navigation/Router'
import { BarePhone } from './bare/BarePhone'
import { phonesScript } from './phonesScript'
import { signedIn } from './signedIn'
import { screensIn, VISITS, worldOf } from './visits'

test.concurrent.for([
  ['ios', 'global'],
  ['android', 'global'],
  ['ios', 'china'],
  ['android', 'china'],
] as const)(
  'every screen comes to rest, and asks only what a phone heeds: %s, %s',
  async ([system, market], { expect }) => {
    const sandbox = await start({ world, port: 0, pace: 0.1 })
    const { person, stored } = signedIn(sandbox, { diamonds: 200 })
    const phone = new BarePhone(phonesScript(system, sandbox), system, { stored, market })
    const { tree } = phone
    const faults: string[] = []
    try {
      await phone.shown('scene')
      const router = phone.exported<typeof Router>('Router')
      const parameters = worldOf({ sandbox }, person)
      for (const name of screensIn(market)) {
        router.gotoPage(name, VISITS[name].props?.(parameters) as never)
        await phone.shown(name)
        let before = 0
        for (let tries = 0; tries < 50 && before !== tree.changes; tries++) {
          before = tree.changes
          await phone.pause(200)
        }
        phone.heeds()
        const found = phone.faults.splice(0)
        if (before !== tree.changes) found.push('never comes to rest')
        faults.push(...found.map(fault => `${name}: ${fault}`))
        if (VISITS[name].isGate) router.runPopAction()
        else router.gotoPage('ChatPage')
        while (tree.find(name)) await phone.pause(20)
      }
      await phone.press('scene')
      await phone.press('selfie')
      await phone.shown('CaptureChooser')
      phone.heeds()
      expect([...faults, ...phone.faults]).toEqual([])
    } finally {
      phone.end()
      await sandbox.stop()
    }
  },
)
