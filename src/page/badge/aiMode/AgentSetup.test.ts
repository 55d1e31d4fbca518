import { expect, test } from 'vitest'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { AgentSetup } from './AgentSetup'

test('a command is offered once it has the badge’s token; who waits for a lost one asks again', async () => {
  const { badge, soon, sandbox } = await openDevices()
  const { device } = badge({}, true)
  const setup = new AgentSetup({ toySn: device.toySn })
  sandbox.trouble.nextRequest('/api/dcc/dcc/device/queryDeviceBaseInfo', 'lost')
  void setup.load()
  await soon(() => expect(setup.config).not.toEqual({}))
  expect(setup.command('mac')).toBe('')
  await soon(() => {
    void setup.onTestConnection()
    expect(setup.command('mac')).toContain(setup.badge.aiToken)
  })
})
