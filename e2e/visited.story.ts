import { expect, test } from 'vitest'
import { start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import type { Router } from '../src/navigation/Router'
import { BarePhone } from './bare/BarePhone'
import { ignoredProps } from './bare/ignoredProps'
import { phonesScript } from './phonesScript'
import { signedIn } from './signedIn'
import { screensIn, VISITS, worldOf } from './visits'

const pause = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

test.concurrent.for([
  ['ios', 'global'],
  ['android', 'global'],
  ['ios', 'china'],
  ['android', 'china'],
] as const)(
  'every screen comes to rest, and asks only what a phone heeds: %s, %s',
  async ([system, market]) => {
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
        for (let tries = 0; tries < 30 && before !== tree.changes; tries++) {
          before = tree.changes
          await pause(200)
        }
        const found = new Set(tree.views.flatMap(view => ignoredProps(system, view)))
        if (before !== tree.changes) found.add('never comes to rest')
        faults.push(...[...found, ...phone.faults.splice(0)].map(fault => `${name}: ${fault}`))
        router.gotoPage('ChatPage')
        while (tree.find(name)) await pause(20)
      }
      expect([...faults, ...tree.missing, ...phone.unlisted]).toEqual([])
    } finally {
      phone.end()
      await sandbox.stop()
    }
  },
)
