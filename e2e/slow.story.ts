import { test } from 'vitest'
import { start } from '../sandbox/Sandbox'
import { world } from '../sandbox/world/world'
import { BarePhone } from './bare/BarePhone'
import { phonesScript } from './phonesScript'
import { signedIn } from './signedIn'

/** Milliseconds until the script hears of a key or tap. */
const lag = 1900

test.concurrent.for([
  ['ios', []],
  ['android', []],
  ['ios', ['NativeChatTextInput']],
  ['android', ['NativeChatTextInput']],
] as const)(
  'a message that comes back and what its author types meanwhile both stay: %s, without %j',
  async ([system, lacks], { expect }) => {
    const sandbox = await start({ world, port: 0, pace: 0.1 })
    const { stored } = signedIn(sandbox)
    const phone = new BarePhone(phonesScript(system, sandbox), system, { stored, lacks, lag })
    const written = () => phone.shownIn('chat-input')
    try {
      await phone.press('scene')
      await phone.press('chat-text-entry')
      await phone.shown('chat-input')
      sandbox.trouble.nextReply({ thinks: 700, state: 'denied' })
      phone.type('chat-input', 'Good evening')
      phone.tree.late(phone.tree.find('chat-input')!, 'topSubmitEditing', {})
      while (written()) await phone.pause(10)
      const next = 'How was your day?'
      for (const letter of next) {
        phone.type('chat-input', letter)
        await phone.pause(100)
      }
      await expect.poll(written).toBe(`Good evening\n${next}`)
      expect(phone.faults).toEqual([])
    } finally {
      phone.end()
      await sandbox.stop()
    }
  },
)

test.concurrent.for(['ios', 'android'] as const)(
  'who taps twice opens one screen: %s',
  async (system, { expect }) => {
    const sandbox = await start({ world, port: 0, pace: 0.1 })
    const { stored } = signedIn(sandbox)
    const phone = new BarePhone(phonesScript(system, sandbox), system, { stored, lag })
    const { tree } = phone
    try {
      await phone.press('scene')
      await phone.shown('square')
      await tree.press('square')
      await phone.pause(300)
      await tree.press('square')
      await phone.pause(2 * lag)
      expect(tree.views.filter(({ props }) => props.testID === 'SquarePage')).toHaveLength(1)
    } finally {
      phone.end()
      await sandbox.stop()
    }
  },
)
