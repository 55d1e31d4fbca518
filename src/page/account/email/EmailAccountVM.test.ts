import { expect, onTestFinished, test, vi } from 'vitest'
import { EditorStory } from '../../../../sandbox/testing/EditorStory'
import { phoneLine } from '../../../../sandbox/testing/phoneLine'
import { SECOND } from '../../../core/time'
import { userRecord } from '../../../services/account/fetchUser'
import { EmailAccountVM } from './EmailAccountVM'

async function open() {
  const story = await EditorStory.begin()
  story.user.email = 'old@home.example'
  const line = phoneLine()
  // The linked accounts, which lie beneath.
  const contact = userRecord()
  onTestFinished(contact.start())
  const leave = vi.fn()
  const page = new EmailAccountVM({ onChanged: () => void contact.load() }, { leave, deleteAccount() {} })
  onTestFinished(page.start())
  await story.pass(5 * SECOND)
  const code = () => story.sandbox.codes.valid.at(-1)!.code
  await page.sendCode()
  await page.submitCode(code())
  return { story, line, page, leave, code, contact }
}

test('back from the new address leads to the present one, not to the code that was used up', async () => {
  const { page } = await open()
  expect([page.stage, page.codeSent]).toEqual(['new', false])
  expect(page.back()).toBe(false)
  expect([page.stage, page.email, page.codeSent]).toEqual(['current', 'old@home.example', false])
  expect(page.back()).toBe(true)
})

test('an address that was changed without a response is told as changed once the phone is online', async () => {
  const { story, line, page, leave, code, contact } = await open()
  page.changeEmail('new@home.example')
  await page.sendCode()
  line.breakAt('/api/user/checkCode', SECOND)
  const changed = page.submitCode(code())
  await story.pass(20 * SECOND)
  await changed
  expect([story.user.email, leave.mock.calls.length]).toEqual(['new@home.example', 0])
  line.restore()
  await story.pass(5 * SECOND)
  expect([story.toasts.at(-1), leave.mock.calls.length]).toEqual(['Email changed', 1])
  expect(contact.value?.email).toBe('new@home.example')
})

test('a change is told once, though the page beneath loads the new address before this one has closed', async () => {
  const { story, page, leave, code, contact } = await open()
  page.changeEmail('new@home.example')
  await page.sendCode()
  // It comes into view now.
  leave.mockImplementation(() => expect(contact.value?.email).toBe('new@home.example'))
  await page.submitCode(code())
  await story.pass(SECOND)
  expect(leave).toHaveBeenCalledOnce()
})
