import { expect, test } from 'vitest'
import { openDevices } from '../../../../simulator/badge/testing/openDevices'
import { AgentSetup } from './AgentSetup'

test('a command is offered once it has the badge’s token', async () => {
  const { badge, soon } = await openDevices()
  const { device } = badge({}, true)
  const setup = new AgentSetup({ toySn: device.toySn })
  await setup.reqInstallCmdConfig()
  expect(setup.command('mac')).toBe('')
  await setup.reqDeviceBaseInfo()
  await soon(() => expect(setup.command('mac')).toContain(setup.badge.aiToken))
})
