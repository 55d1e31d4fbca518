import { expect, onTestFinished, test, vi } from 'vitest'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { CodeScan } from '../../../components/devices/CodeScan'
import { appEvents } from '../../../core/AppEvents'
import { MINUTE } from '../../../core/time'
import { DeviceListVM } from './DeviceListVM'

test('who comes back from the computer reads that its agent has connected to the badge', async () => {
  const { badge, soon } = await openDevices()
  const { device } = badge({}, true)
  const thing = device.thing!
  Object.assign(thing, { aiMode: 'openclaw' })
  const vm = new DeviceListVM()
  onTestFinished(vm.start())
  const states = () => vm.list.rows.map(({ clawStatus }) => clawStatus)
  await soon(() => expect(states()).toEqual(['offline']))
  appEvents.emit('APP_STATE_CHANGE', 'background')
  Object.assign(thing, { hasAgent: true })
  await vi.advanceTimersByTimeAsync(MINUTE)
  appEvents.emit('APP_STATE_CHANGE', 'active')
  await soon(() => expect(states()).toEqual(['online']))
})

test('a computer that has just signed in is listed, though a server is behind', async () => {
  const { sandbox, soon } = await openDevices()
  onTestFinished(sandbox.badges.run('pc:1', () => {}))
  const vm = new DeviceListVM()
  onTestFinished(vm.start())
  const scan = new CodeScan(() => {})
  scan.read('clientId=pc:1')
  await soon(() => expect(scan.computer).toBe('pc:1'))
  Object.assign(sandbox.trouble, { habits: ['behind'], latency: 300 })
  void scan.signInNew()
  await soon(() => expect(vm.list.rows).toHaveLength(1))
})
